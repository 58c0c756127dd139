/*
 * Registers four launch classes as engine types and stores GoToLogin in the shared AboveUpdate, so
 * that the update layer can call up into this folder.
 */
#include "launch/register.h"

#include "engine/type/type_of.h"
#include "launch/go_to_login.h"
#include "launch/loading/ui_loading_update.h"
#include "launch/logo/logo_manager.h"
#include "launch/logo/ui_logo_panel.h"
#include "launch/privacy/ui_privacy_res_panel_update.h"
#include "update/above_update.h"

namespace pelm {

void RegisterLaunch() {
  engine::Type::Register<LogoManager, UI_Logo_Panel, UI_PrivacyRes_Panel_Update, UI_Loading_Update>();
  engine::The<AboveUpdate>().go_to_login = &GoToLogin;
}

}  // namespace pelm
