#pragma once

#include "engine/routine/routine.h"

namespace pelm {

/// Asks the player for what the package needs of the system: the microphone, say. What they answer doesn't matter here.
class AndroidPermissionMgr {
 public:
  static engine::Routine RequestPermissionScript();
};

}  // namespace pelm
