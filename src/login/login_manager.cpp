/*
 * Carries out what others ask of the login: it shows the panel, sends the requests and leads back
 * to the launcher, while the LoginRoad decides what comes next. Requests are built from Account,
 * Password, ActiveCode and the token of the latest login, so these have to be set first. Answers
 * come in through the On methods, most of which raise events. Logout and JumpToCheckUpdate both
 * end in ReturnToLauncher, the one place that clears is_login_shown_.
 */
#include "login/login_manager.h"

#include <stdexcept>

#include "assets/asset_bundle_module.h"
#include "config/client/client.h"
#include "config/servers/server_list_config.h"
#include "engine/device/preferences.h"
#include "engine/input/input.h"
#include "engine/object/scene_object.h"
#include "engine/object/scenes.h"
#include "launch/launch_manager.h"
#include "launch/logo/ui_logo_panel.h"
#include "login/activation/ui_activation_controller.h"
#include "login/road/login_boxes.h"
#include "login/road/login_road.h"
#include "login/road/process_game_enter.h"
#include "net/messages/ids.pb.h"
#include "net/messages/login.pb.h"
#include "net/net.h"
#include "script/boxes/ui_waiting_panel_manager.h"
#include "script/panels/owned_panel.h"
#include "sdk/ask_to_quit.h"
#include "sdk/sdk_manager.h"
#include "sdk/third_pay.h"
#include "state/player.h"
#include "update/notice/notice_manager.h"
#include "update/panel/last_picture.h"

namespace pelm {

using engine::The;

static engine::Ref<LoginManager> instance;

LoginManager* LoginManager::Instance() { return instance.Get(); }

LoginManager::LoginManager() : road_(std::make_unique<LoginRoad>(*this)) {}
LoginManager::~LoginManager() = default;

void LoginManager::OnStart() {
  instance = this;
  object().SurviveSceneChanges();
}

void LoginManager::Update() {
  const bool leaves = The<engine::Input>().WentDown(engine::Key::Back);
  // Holds in the game too, since is_login_shown_ stays true after the login scene is left. While
  // the loading scene is there, the key does nothing here.
  if (leaves && is_login_shown_ && !The<engine::Scenes>().IsLoaded("Loading")) SDKManager::Instance().ExitGame();
}

// ---- The login panel

/// A build for a store's review may have one of its own.
static std::string LoginPanelName() {
  // With a ReviewUI of "a", the name is ui_review_login_panel_a. If the build isn't for review, or
  // the bundles are missing or lack that prefab, the usual panel is taken.
  const std::string review = "ui_review_login_panel_" + Client::Client_Config().ReviewUI;
  const AssetBundleModule* bundles = AssetBundleModule::GetInst();
  return Client::IsReviewBuild && bundles && bundles->HasPrefab(review) ? review : "ui_login_panel";
}

void LoginManager::ShowLoginPanel() {
  UI_Waiting_Panel_Manager::GetInstance();  // so that it is there when it is needed
  if (!The<engine::Scenes>().IsLoaded("Scenes_Login")) return;
  // The name is chosen only when the panel is made; later calls show the same one until CloseLogin
  // drops it.
  if (!panel_) panel_ = std::make_unique<OwnedPanel>(LoginPanelName());
  // The logo is closed from within the callback, so it stays on the screen until the login panel
  // is there to replace it.
  panel_->Show([this](engine::SceneObject&) {
    is_login_shown_ = true;
    if (UI_Logo_Panel* logo = UI_Logo_Panel::GetInst()) logo->CloseUI();
  });
}

bool LoginManager::IsLoginPanelComing() const { return panel_ && panel_->IsComing(); }

// Leaves is_login_shown_ as it is, because IsInGame needs it after the panel has gone.
void LoginManager::CloseLogin() { panel_.reset(); }

bool LoginManager::IsInGame() const { return is_login_shown_ && !The<engine::Scenes>().IsLoaded("Scenes_Login"); }

// ---- Into the game

void LoginManager::LoginAs(std::string account, std::string password) {
  Account = std::move(account);
  Password = std::move(password);
  Login();
}

void LoginManager::Login() {
  if (Client::IsReviewBuild) return AccountLogin();
  road_->Recheck([this] { AccountLogin(); });
}

void LoginManager::RetryLogin() {
  road_->Recheck([this] { Login(); });
}

void LoginManager::AccountLogin() {
  // Has to come before the road starts, because the answer to the login writes the account's id
  // and name into the Player.
  Player::Self().Init();
  road_->Login();
}

void LoginManager::OpenActivationPanel() { UI_Activation_Controller::Instance().OpenUI(true); }
void LoginManager::Activate() { road_->Activate(); }
void LoginManager::Relogin() { road_->Relogin(); }
bool LoginManager::IsLoggingIn() const { return road_->IsUnderWay(); }

// ---- And out

void LoginManager::LeaveServer() {
  // Goes out first, as there is no connection left for it after Close.
  Net::Instance().Send(Packet::LOGOUT_REQ, Packet::LogoutReq(), false);
  road_->End();
  Net::Instance().Close();  // without waiting for its answer
}

// Some of this happens twice: ReturnToLauncher closes the panel, ends the road and closes the
// connection again, because JumpToCheckUpdate comes there without LeaveServer. Those calls have to
// bear repetition.
void LoginManager::Logout() {
  CloseLogin();
  NoticeManager::Instance().CloseNoticeUI();
  LeaveServer();
  ReturnToLauncher();
}

void LoginManager::UnLogin() { LeaveServer(); }

void LoginManager::JumpToCheckUpdate() {
  SDKManager::Instance().LogoutDoNotNeedRep();
  ReturnToLauncher();
}

// The server itself has ended the session, so no LOGOUT_REQ is sent as in LeaveServer. The
// connection goes first, then the road takes over with the box that gives the reason.
void LoginManager::OnLogout(int reason) {
  Net::Instance().Disconnect();
  road_->Leave(ShowLogoutBox(reason));
}

void LoginManager::ReturnToLauncher() {
  // A second call during the return would start another Restart beside the first.
  if (IsLeaving()) return;
  is_login_shown_ = false;
  // Each step is guarded by itself, so an error in one keeps neither the later steps nor the
  // restart from happening.
  const auto step = [](auto&& step) { engine::Guard("A step of the way back to the launcher", step); };
  // Comes before CloseLogin, while the panel is still on the screen.
  step([] { LastPicture::Keep(); });
  step([&] { road_->End(); });
  step([&] { CloseLogin(); });
  step([] { Net::Instance().Close(); });
  step([] { Player::Self().OnLogout(); });
  step([] { Player::Self().Release(); });
  // IsLeaving asks this handle, so the check at the top holds until Restart is done.
  return_ = The<engine::Routines>().Start(LaunchManager::Instance().Restart());
}

void LoginManager::ForceLogOut() { StartRoutine(TellOfLogout()); }
void LoginManager::AccountChange() { StartRoutine(AskForAnotherAccount()); }
void LoginManager::ExitGame() { StartRoutine(AskToQuit()); }

// ---- What the servers are asked

void LoginManager::LoginVerifyReq() {
  using Packet::LoginReq;
  // A server in the BURST state is asked for MODE_LOGIN_ONLY, any other for MODE_LOGIN_REGISTER,
  // which lets a new account be made as well.
  const int server = The<engine::Preferences>().GetInt("LastServer");
  const bool is_full = ServerListConfig::Instance().GetServerState(server) == ServerListConfig::ServerState::BURST;
  LoginReq request;
  request.set_zone(Client::Zone);
  request.set_platform(Client::SDKChannel());
  request.set_account(Account);
  request.set_password(Password);
  request.set_sdk_id(Client::Client_Config().Sdkid);
  request.set_mode(is_full ? LoginReq::MODE_LOGIN_ONLY : LoginReq::MODE_LOGIN_REGISTER);
  Net::Instance().Send(Packet::LOGIN_REQ, request, false);
}

void LoginManager::LoginActivateReq() {
  Packet::LoginActivateReq request;
  request.set_zone(Client::Zone);
  request.set_platform(Client::SDKChannel());
  request.set_account(Account);
  // Set by UI_Activation_Controller before it calls Activate. The password isn't part of this
  // request.
  request.set_code(ActiveCode);
  Net::Instance().Send(Packet::LOGIN_ACTIVATE_REQ, request, false);
}

void LoginManager::GameVerifyReq(bool isfirst) {
  Packet::TokenLoginReq request;
  // A copy, so token_ is still there when the player has to be verified again after a drop.
  // Without a token the field stays unset.
  if (token_) *request.mutable_token() = *token_;
  request.set_isfirst(isfirst);
  Net::Instance().Send(Packet::TOKEN_LOGIN_REQ, request, false);
}

// ---- What they say

void LoginManager::OnLoginVerifyRep(bool succeeded, const Packet::Token* token) {
  // Replaced before the event is raised, so that a listener can call GameVerifyReq or Accid at
  // once. The copy is needed because the token belongs to the message.
  token_ = token ? std::make_unique<Packet::Token>(*token) : nullptr;
  LoginVerifiedHandler.Raise(succeeded);
}

uint64_t LoginManager::Accid() const { return token_ ? token_->accid() : 0; }

void LoginManager::QueueToEnterGame(int place) { road_->GameEnter().Queue(place); }
void LoginManager::ReadyToEnterGame() { road_->GameEnter().Ready(); }

// ---- For scripts

void LoginManager::CheckIsSupportThirdPay(const std::string& userId) { AskForThirdPay(userId); }

void LoginManager::TestClientException() { throw std::runtime_error("This is only a test of what happens then"); }

}  // namespace pelm
