/*
 * Registers the login classes with the type system, sets up the handlers for account and role
 * answers, and gives AfterLaunch the routine that shows the login panel.
 */
#include "login/register.h"

#include <stdexcept>

#include "engine/type/type_of.h"
#include "launch/after_launch.h"
#include "login/activation/ui_activation_panel.h"
#include "login/answers.h"
#include "login/login_manager.h"
#include "login/login_scene_ctrl.h"
#include "login/panel/ui_login_panel_update.h"
#include "login/panel/ui_login_server_option.h"
#include "login/queue/ui_login_queue_panel_update.h"
#include "login/role_controller.h"

namespace pelm {

static engine::Routine ShowLogin() {
  const engine::Ref<LoginManager> login = LoginManager::Instance();
  // The manager is tested again on each turn of the loop, because it may go away while the routine
  // waits.
  if (login) login->ShowLoginPanel();
  while (login && login->IsLoginPanelComing()) co_await engine::NextFrame();
  // The wait also ends if the panel stops coming without having been shown, so success is checked
  // separately.
  if (!login || !login->HasShownLogin()) throw std::runtime_error("there is no login panel");
}

void RegisterLogin() {
  engine::Type::Register<LoginManager, RoleController>();
  engine::Type::Register<LoginSceneCtrl, UI_Login_Panel_Update, UILoginServerOption, UIServerItem, UI_Activation_Panel,
                         UI_LoginQueue_Panel_Update>();  // for templates
  HandleAccountAnswers();
  HandleRoleAnswers();
  engine::The<AfterLaunch>().show_login = &ShowLogin;
}

}  // namespace pelm
