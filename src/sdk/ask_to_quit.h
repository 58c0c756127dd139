#pragma once

#include "engine/routine/routine.h"

namespace pelm {

/// Ends the client if the player agrees.
engine::Routine AskToQuit();

}  // namespace pelm
