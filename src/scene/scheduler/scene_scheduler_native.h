#pragma once

#include "framework/facade/manager.h"

namespace pelm {

/// Switches between the game's scenes. It can't do so yet.
class SceneSchedulerNative : public Manager {};

}  // namespace pelm
