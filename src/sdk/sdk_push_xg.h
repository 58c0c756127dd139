#pragma once

#include "framework/facade/manager.h"

namespace pelm {

/// The push service. There is none yet.
class SDKPushXG : public Manager {};

}  // namespace pelm
