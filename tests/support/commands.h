#pragma once

#include <string>

namespace tests {

/// Carries out a command of "engine/control/commands.h", frame by frame, and returns its answer: Tell("press Panel/Ok").
/// What goes wrong is given as "error: ...", and so is a command that takes longer than a minute of the world's time.
std::string Tell(const std::string& line);

}  // namespace tests
