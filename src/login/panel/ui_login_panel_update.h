#pragma once

#include <string>
#include <vector>

#include "engine/event/event.h"
#include "engine/type/value.h"
#include "login/panel/login_panel_controls.h"
#include "login/panel/login_panel_look.h"
#include "login/panel/login_privacy.h"
#include "login/panel/login_server_list.h"
#include "login/panel/platform_login.h"

namespace pelm {

/// The panel on which players choose a server and enter the game. The LoginManager opens and closes it.
class UI_Login_Panel_Update : public LoginPanelControls {
 public:
  /// Which view is seen.
  enum class LoginState { INITIAL, SERVER_LOGIN, SERVER_LIST, LOGIN, SDKLOGIN };
  LoginState GetState() const { return state_; }
  void SetState(LoginState state) { state_ = state; }  // from the next refresh on
  void RefreshView();
  void HideAllNodes();

  // ---- What the template's controls call.
  void OnSwitchServerButtonClick();  // to the list of servers
  void OnBackButtonClick();          // back from that list
  void DisplayServerList() { servers_.Display(); }
  void OnServerItemButtonClick();
  void OnServerLoginButtonClick();  // into the game with the platform's account
  void OnLoginButtonClick();        // into the game with name and password
  void OnClickLoginRetry() { platform_.Start(); }
  void OnTogglePrivacyClick(bool agreed) { privacy_.SetAgreed(agreed); }
  void SetPrivacyInfo() { privacy_.ShowStatement(); }
  void OnOpenNotice();
  void OnResetCache();

  void ShowLoginNotice();  // if there is one, and it is due
  void InitExt();          // hands the package's settings to the scripts
  /// Tells the scripts what was done with the privacy statement.
  static void CallLuaFunction(const std::string& name, const std::vector<engine::Value>& arguments);

  static void Describe(engine::TypeOf<UI_Login_Panel_Update>& type);

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override;
  void OnPause(bool paused) override;
  void AddClickSounds();
  engine::Routine Open();
  void Init();
  bool TakeServer();
  bool HasConsent();
  engine::Routine AskToResetCache();

  LoginState state_ = LoginState::INITIAL;
  LoginPanelLook look_{*this};
  LoginPrivacy privacy_{*this};
  LoginServerList servers_{*this};
  PlatformLogin platform_{*this};
  engine::Subscription links_, consent_;
};

}  // namespace pelm
