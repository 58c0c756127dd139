#pragma once

#include "engine/routine/routine.h"

namespace pelm {

// The launch takes these ways.
engine::Routine StartGame();  // the resources are there. Ends when the scripts let the player log in
engine::Routine ResetGame();  // to where no script had run; does nothing if there is no game

}  // namespace pelm
