#include "login/register.h"

#include "engine/type/type_of.h"
#include "launch/after_launch.h"
#include "login/answers.h"
#include "login/login_manager.h"
#include "login/role_controller.h"
#include "login/ui_login_queue_panel_update.h"

namespace pelm {

void RegisterLogin() {
  engine::Type::Register<RoleController>();
  engine::Type::Register<UI_LoginQueue_Panel_Update>();  // for templates
  HandleAccountAnswers();
  HandleRoleAnswers();
  engine::The<AfterLaunch>().show_login = [] {
    if (LoginManager* login = LoginManager::Instance()) login->ShowLoginPanel();
  };
}

}  // namespace pelm
