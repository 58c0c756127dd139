#pragma once

#include "framework/game_module.h"

namespace pelm {

/// The roles of the account. It can't ask for any yet.
class RoleController : public GameModule {
 public:
  static RoleController& Instance();
};

}  // namespace pelm
