#pragma once

#include "engine/routine/routine.h"

namespace pelm {

/// The way from the first question to the servers to the open login panel. It ends in one of three ways:
///
/// - The player can log in.
/// - They can't, and have been told why: by a box, or by a notice of the operators.
/// - Something is broken, which is thrown. The update module then asks the player, and begins anew.
engine::Routine GoToLogin();

}  // namespace pelm
