#pragma once

#include "engine/routine/routine.h"

namespace pelm {

/// Ends what the scripts have begun, and then the scripts. Something that fails doesn't keep the rest from ending.
engine::Routine ResetSequence();

}  // namespace pelm
