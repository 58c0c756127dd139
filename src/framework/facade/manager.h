#pragma once

#include "framework/facade/base.h"

namespace pelm {

/// A component that everybody finds by its name, with AppFacade::Instance().GetManager.
class Manager : public Base {
 public:
  static void Describe(engine::TypeOf<Manager>& type);
};

}  // namespace pelm
