#pragma once

#include "engine/base/service.h"
#include "engine/device/device.h"

namespace pelm {

/// What only the phone's own system knows.
class AndroidNativeCode {
 public:
  static int GetVersionCode() { return engine::The<engine::Device>().version_code; }
};

}  // namespace pelm
