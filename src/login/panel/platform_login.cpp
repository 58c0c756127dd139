/*
 * Runs the login at the platform's service and passes its result on to LoginManager. Start sets
 * the panel to its waiting view and registers what happens on failure and on success; EnterGame
 * uses the data in SDKManager::loginSDKCBInfo, or starts a login and tries again. The state is
 * split between SDKManager's static flags, the panel's LoginState and has_failed_, which outlives
 * a single panel.
 */
#include "login/panel/platform_login.h"

#include <utility>

#include "config/log/log_info.h"
#include "login/login_manager.h"
#include "login/panel/ui_login_panel_update.h"
#include "sdk/sdk_manager.h"

namespace pelm {

static const char* const kAccount = "undefined";  // the server gets the name from the platform's service

using State = UI_Login_Panel_Update::LoginState;

void PlatformLogin::Begin() {
  const bool has_relogin = SDKManager::hasReceiveRelogin, should_relogin = SDKManager::isShouldRelogin;
  LogInfo("SDKManager.hasReceiveRelogin:{0}SDKManager.isShouldRelogin:{1}", has_relogin, should_relogin);
  if (!has_relogin && !should_relogin) {
    LogInfo("SDKLogin----");
    panel_.HideAllNodes();
    Start();
  } else if (!SDKManager::loginSDKCBInfo) {
    panel_.SetState(State::SDKLOGIN);
  }
}

void PlatformLogin::Start() { Start({}); }

void PlatformLogin::Start(std::function<void()> then) {
  has_failed_ = false;
  panel_.SetState(State::SDKLOGIN);
  SetShown(panel_.Button_Sdk_Login, false);
  SDKManager::hasCallSDKLogin = true;

  const engine::Ref panel(panel_);  // `this` is a part of the panel, and ends with it
  // The listener is set before Login is called, so that a failure finds it in place.
  SDKManager::Instance().SetLoginFailedListener([panel] {
    // This is static and set before the panel is tested, so the failure is noted even if the panel
    // has gone.
    has_failed_ = true;
    if (!panel) return;
    panel->SetState(State::SDKLOGIN);
    panel->RefreshView();
    SetShown(panel->Button_Sdk_Login, true);
  });
  SDKManager::Instance().Login([panel, then = std::move(then)] {
    if (!panel) return;
    panel->SetState(State::INITIAL);
    panel->RefreshView();
    then ? then() : panel->ShowLoginNotice();
  });
}

void PlatformLogin::Resume() {
  // After a failure the retry button is on view, and the next attempt is left to the player.
  if (panel_.GetState() == State::SDKLOGIN && !SDKManager::loginSDKCBInfo && !has_failed_) Start();
}

void PlatformLogin::EnterGame() {
  attempts_ = 0;
  GoOn();
}

void PlatformLogin::GoOn() {
  LogInfo("SDKLoginGame,hasCallSDKLogin:{0},isShouldRelogin:{1},hasReceiveRelogin:{2},hasCallInitialize:{3}",
          SDKManager::hasCallSDKLogin, SDKManager::isShouldRelogin, SDKManager::hasReceiveRelogin,
          SDKManager::hasCallInitialize);
  SDKManager::hasCallInitialize = false;
  LogInfo("SDK login game start");
  if (const auto login = SDKManager::loginSDKCBInfo) {
    LogInfo("Account:{0}", kAccount);
    return LoginManager::Instance()->LoginAs(kAccount, *login);
  }
  ++attempts_;
  // Start's callback runs this only while the panel exists, so `this` is still there. If the data
  // stays away, attempts_ rises to 6 with the sixth login, and its success leads no further.
  Start([this] {
    if (attempts_ <= 5) GoOn();  // some services report a login without its data
  });
}

}  // namespace pelm
