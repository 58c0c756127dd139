/*
 * Opens the activation panel and sends the code typed there. OpenUI gives the panel OnConfirm as
 * its callback; OnConfirm hides the panel, stores the code in the LoginManager and only then calls
 * Activate, because the request is built from ActiveCode.
 */
#include "login/activation/ui_activation_controller.h"

#include "config/visit.h"
#include "login/activation/ui_activation_panel.h"
#include "login/login_manager.h"

namespace pelm {

UI_Activation_Controller& UI_Activation_Controller::Instance() { return OfVisit<UI_Activation_Controller>(); }

void UI_Activation_Controller::OpenUI(bool open) {
  panel_.Show([this, open](engine::SceneObject& object) {
    auto* panel = object.Get<UI_Activation_Panel>();
    if (!panel) return;
    panel->SetClickConfirm([this](const std::string& code) { OnConfirm(code); });
    panel->OpenUI(open);
  });
}

void UI_Activation_Controller::OnConfirm(const std::string& code) {
  OpenUI(false);  // one code at a time
  LoginManager* login = LoginManager::Instance();
  login->ActiveCode = code;
  login->Activate();
}

}  // namespace pelm
