#include "login/register.h"

#include "engine/type/type_of.h"
#include "login/answers.h"
#include "login/role_controller.h"
#include "login/ui_login_queue_panel_update.h"

namespace pelm {

void RegisterLogin() {
  engine::Type::Register<RoleController>();
  engine::Type::Register<UI_LoginQueue_Panel_Update>();  // for templates
  HandleAccountAnswers();
  HandleRoleAnswers();
}

}  // namespace pelm
