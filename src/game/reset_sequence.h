#pragma once

#include "engine/object/ref.h"
#include "engine/routine/routine.h"

namespace pelm {

class GameManager;

/// Ends what the scripts have begun, and then the scripts. Something that fails doesn't keep the rest from ending.
engine::Routine ResetSequence(engine::Ref<GameManager> game);

}  // namespace pelm
