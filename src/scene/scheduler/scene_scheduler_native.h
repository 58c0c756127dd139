#pragma once

#include "framework/facade/manager.h"

namespace pelm {

/// Switches between the game's scenes. It can't do so yet.
class SceneSchedulerNative : public Manager {
 public:
  static inline bool IsGCInThisLoading = false;  // the memory is cleaned up with this change of scenes, or was
};

}  // namespace pelm
