#pragma once

#include "framework/facade/manager.h"

namespace pelm {

/// The bridge to the push service, which on this machine isn't there. Scripts find it as "PushMgr".
class SDKPushXG : public Manager {
 public:
  static void Describe(engine::TypeOf<SDKPushXG>& type);
};

}  // namespace pelm
