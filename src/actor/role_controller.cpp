/*
 * Creates the one RoleController at the first call and keeps it.
 */
#include "actor/role_controller.h"

namespace pelm {

RoleController& RoleController::Instance() {
  static const auto instance = std::make_shared<RoleController>();
  return *instance;
}

}  // namespace pelm
