#pragma once

#include "engine/routine/routine.h"

namespace pelm {

/// The way from the first question to the servers to the open login panel. The update module walks it, and begins anew
/// if it has to.
engine::Routine GoToLogin();

}  // namespace pelm
