#pragma once

#include "engine/routine/routine.h"

namespace pelm {

/// Begins the game with what the package holds, without asking any server.
engine::Routine StartGame();

}  // namespace pelm
