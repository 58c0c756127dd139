/*
 * Drives the login panel from its opening to the handover to LoginManager. OnStart launches Open,
 * which starts the platform login, waits for the end of the frame and then lets Init build the
 * server list. From then on the button handlers change state_ and call RefreshView, which derives
 * the visible nodes from it. Both ways into the game first pass HasConsent and take over the
 * chosen server with TakeServer. Look, privacy, server list and platform login are helpers that
 * work on this panel's controls.
 */
#include "login/panel/ui_login_panel_update.h"

#include "config/client/client.h"
#include "config/data/json_manager.h"
#include "config/log/debug_log.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "engine/base/log.h"
#include "engine/device/preferences.h"
#include "engine/object/scene_object.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/toggle.h"
#include "login/account/stored_password.h"
#include "login/login_manager.h"
#include "login/panel/ui_login_server_option.h"
#include "render/audio_manager.h"
#include "render/blur_shot_manager.h"
#include "script/behaviour/on_click.h"
#include "script/boxes/question.h"
#include "script/host/call_method.h"
#include "script/ui/util.h"
#include "text/language_service.h"
#include "text/text_pic.h"
#include "update/notice/notice_manager.h"
#include "update/resource_update_module.h"

namespace pelm {

using engine::The;

static std::string Words(TextType kind, int number) {
  return LanguageService::Instance().GetFromFileWithParam(kind, number);
}

/// A box with one button.
static engine::Routine Tell(std::string text) { co_await Confirm(std::move(text)); }

// ---- It opens

/// The panel is drawn once before it starts.
void UI_Login_Panel_Update::OnCreate() {
  look_.ShowBackdrop();
  look_.ShowVersion();
  look_.ShowPackagePicture();
}

void UI_Login_Panel_Update::OnEnable() {
  if (!Client::IsReviewBuild) SetPrivacyInfo();
  // The subscriptions last from here to OnDisable. The second one calls into this panel, so it
  // must not outlive the time in which the panel is enabled.
  if (Text_PrivacyText) {
    links_ = Text_PrivacyText->onHrefClick.Subscribe(
        [](const std::string& link) { CallLuaFunction("OnHrefClick", {link}); });
  }
  if (Toggle_Privacy)
    consent_ = Toggle_Privacy->on_changed.Subscribe([this](bool is_on) { OnTogglePrivacyClick(is_on); });
}

void UI_Login_Panel_Update::OnDisable() {
  links_.End();
  consent_.End();
}

void UI_Login_Panel_Update::OnStart() {
  AddClickSounds();
  StartRoutine(Open());
  // Without SetUp no consent is needed, so in a review build HasConsent lets the player through.
  if (!Client::IsReviewBuild) privacy_.SetUp();
}

/// The template says what the buttons do. Servers are chosen without a sound.
void UI_Login_Panel_Update::AddClickSounds() {
  for (engine::Button* button : object().AllBelow<engine::Button>(true)) {
    // The handler is empty because the template already binds the action; it is the click sound
    // that is added.
    if (!button->object().Get<UIServerItem>()) OnClick(&button->object(), [](engine::SceneObject&) {});
  }
}

engine::Routine UI_Login_Panel_Update::Open() {
  if (auto* update = ResourceUpdateModule::GetInst()) update->CloseUpdateUI();
  platform_.Begin();
  // Begin may already have set a state. Init hides the nodes again but leaves state_ alone, so
  // RefreshView then shows the view that belongs to it.
  co_await engine::EndOfFrame();
  Init();
}

void UI_Login_Panel_Update::Init() {
  look_.ShowLogo();
  HideAllNodes();
  if (InputField_Account) InputField_Account->SetText(The<engine::Preferences>().GetText("Account"));
  InputField_Password->SetText(StoredPassword::Load());
  Toggle_RemPassword->SetOn(true);
  // Without a visible server Init ends here: the nodes stay hidden, the script side isn't told of
  // the package's settings, and no music starts.
  if (!servers_.Build(ServerListConfig::Instance().GetServerList())) return;
  RefreshView();
  InitExt();
  if (auto* audio = AudioManager::Find()) audio->Play(SoundType::BGM, 6);
}

void UI_Login_Panel_Update::InitExt() {
  const PkgCustomCfg& settings = PackageCustomCfgMgr::GetInst().GetPkgCustomCfg();
  // The settings cross over to the script as JSON text, together with the panel's scene object.
  CallMethod("UICtrlManager", "ParsePkgCfg", {&object(), JsonManager::Serialize(settings)});
}

void UI_Login_Panel_Update::OnPause(bool paused) {
  // The delay gives an answer that arrives as the client comes back time to be stored; Resume then
  // finds it and doesn't ask again.
  if (!paused) CallAfter(0.5f, [this] { platform_.Resume(); });
}

// ---- Its views

void UI_Login_Panel_Update::HideAllNodes() {
  for (const Part& node :
       {Node_SwitchServer, Node_SelectServer, Node_Login, Node_Sdk_Login_UI, Node_OpenNotice, Node_ResetCache}) {
    SetShown(node, false);
  }
}

// Call it after SetState, since it is state_ alone that decides which nodes are seen. It starts
// from all nodes hidden, so it doesn't matter which view came before.
void UI_Login_Panel_Update::RefreshView() {
  look_.ShowBackdrop();
  // The blur belongs to the server list and goes when the back button leads to SERVER_LOGIN.
  if (state_ == LoginState::SERVER_LOGIN) BlurShotManager::Instance().Remove();
  HideAllNodes();
  if (state_ == LoginState::SERVER_LIST) {
    BlurShotManager::Instance().Snapshot();
    BlurShotManager::Instance().Mount(Node_SelectServer.Get(), 0);
  }
  // In SDKLOGIN just the waiting view is left. SERVER_LIST shows the list, and LOGIN shows the
  // account fields together with the main view; both of them also have the notice and cache
  // buttons.
  SetShown(Node_SelectServer, state_ == LoginState::SERVER_LIST);
  SetShown(Node_Sdk_Login_UI, state_ == LoginState::SDKLOGIN);
  SetShown(Node_Login, state_ == LoginState::LOGIN);
  SetShown(Node_SwitchServer, state_ != LoginState::SERVER_LIST && state_ != LoginState::SDKLOGIN);
  SetShown(Node_OpenNotice, state_ != LoginState::SDKLOGIN);
  SetShown(Node_ResetCache, state_ != LoginState::SDKLOGIN);
}

// ---- Servers

void UI_Login_Panel_Update::OnSwitchServerButtonClick() {
  SetState(LoginState::SERVER_LIST);
  DisplayServerList();
  RefreshView();
}

void UI_Login_Panel_Update::OnBackButtonClick() {
  // RefreshView removes the blur for this state and no other, so leaving the list has to go
  // through SERVER_LOGIN.
  SetState(LoginState::SERVER_LOGIN);
  RefreshView();
}

// The click brings no argument. The id comes from a static of UIServerItem, which must be set
// before this runs; an unknown id leaves the choice as it is.
void UI_Login_Panel_Update::OnServerItemButtonClick() { servers_.Choose(UIServerItem::serverItemId); }

/// The next login goes to the chosen server. Returns false if there is none.
bool UI_Login_Panel_Update::TakeServer() {
  const auto* server = servers_.Chosen();
  if (!server) {
    The<engine::Log>().Warning("There is no server to play on: server_list.json has none that players may see");
    return false;
  }
  const auto* latest = ServerListConfig::Instance().GetServerConfig(server->id);  // since this panel has opened
  // The panel chose from a copy made when it was built. A current entry replaces it, so that zone
  // and addresses are up to date; if the entry has gone, the copy still serves.
  if (latest) server = latest;
  Client::Zone = server->id;
  Client::ZoneName = server->name;
  Client::LoginUrls = server->urls_login;
  Client::GameUrls = server->urls_game;
  // The next panel reads this in ShowLastServer to choose the same server again.
  The<engine::Preferences>().SetInt("LastServer", server->id);
  return true;
}

// ---- Into the game

/// Else leads back to the question.
bool UI_Login_Panel_Update::HasConsent() {
  if (!privacy_.IsAwaited()) return true;
  // The question can't be pointed out from just any view, so the panel first returns to the main
  // one.
  SetState(LoginState::INITIAL);
  RefreshView();
  privacy_.PointOut();
  return false;
}

void UI_Login_Panel_Update::OnServerLoginButtonClick() {
  if (!HasConsent()) return;
  SetState(LoginState::LOGIN);
  // Consent is stored and the platform login begun only once a server has been taken over, so the
  // zone and addresses are set before EnterGame.
  if (!TakeServer()) return;
  privacy_.Remember();
  platform_.EnterGame();
}

void UI_Login_Panel_Update::OnLoginButtonClick() {
  if (!HasConsent()) return;
  const std::string account = InputField_Account->GetText(), password = InputField_Password->GetText();
  if (account.empty() || password.empty()) {
    StartRoutine(Tell(Words(TextType::INTERFACE, 1021)));
    return;
  }
  const auto* server = servers_.Chosen();
  // The state is asked of ServerListConfig at the time of the click, as the panel's own copy may
  // be older than the maintenance.
  if (server && ServerListConfig::Instance().GetServerState(server->id) == ServerListConfig::ServerState::MAINTAIN) {
    StartRoutine(Tell(Words(TextType::HINT, 32)));
    return;
  }
  const bool is_remembered = Toggle_RemPassword->IsOn();
  // Nothing is stored before the checks above have passed. The account is kept in either case; an
  // unticked toggle also removes a password saved earlier.
  The<engine::Preferences>().SetText("Account", account);
  The<engine::Preferences>().SetInt("IsRemberPassword", is_remembered);
  is_remembered ? StoredPassword::Save(password) : StoredPassword::Forget();
  privacy_.Remember();
  TakeServer();
  LoginManager::Instance()->LoginAs(account, password);
}

// ---- Notices, and what else there is

/// Its button closes it, also if the notice doesn't say so: there is no other way past it.
static void ShowNotice(bool is_asked_for) {
  const auto close = [](engine::SceneObject*) { NoticeManager::Instance().CloseNoticeUI(); };
  NoticeManager::Instance().ShowNoticeUI(NoticeInfoType::LoginNotice, close, Words(TextType::INTERFACE, 1024), "",
                                         is_asked_for);
}

// This one comes unasked after a platform login, so it stays silent if there is no notice.
// OnOpenNotice answers a click and shows a hint instead.
void UI_Login_Panel_Update::ShowLoginNotice() {
  if (NoticeManager::Instance().CheckNoticeExist(NoticeInfoType::LoginNotice)) ShowNotice(false);
}

void UI_Login_Panel_Update::OnOpenNotice() {
  if (NoticeManager::Instance().CheckNoticeExist(NoticeInfoType::LoginNotice))
    ShowNotice(true);
  else
    CallMethod("UICtrlManager", "ShowNoLoginNoticeHint");
}

void UI_Login_Panel_Update::OnResetCache() { StartRoutine(AskToResetCache()); }

engine::Routine UI_Login_Panel_Update::AskToResetCache() {
  UI_MessageBox_Info box;
  box.ContentText = Words(TextType::INTERFACE, 521);
  const Answer answer = co_await Ask(std::move(box));
  // Any answer but Ok ends the routine with the cache untouched.
  if (answer != Answer::Ok) co_return;
  // The cache goes first, so that the check for updates starts without it.
  ResourceUpdateModule::DeleteLocalCache();
  LoginManager::Instance()->JumpToCheckUpdate();
  Util::ClearMemory();
}

void UI_Login_Panel_Update::CallLuaFunction(const std::string& name, const std::vector<engine::Value>& arguments) {
  DebugLog::LogFormat("CallLuaFunction > {0},{1}", name, arguments.size());
  // A single argument is passed on as it is; with none, or with two or more, the script gets null.
  const engine::Value argument = arguments.size() == 1 ? arguments.front() : nullptr;
  CallMethod("EventManager", "OnGlobalEvent", {"OnCallUIPrivacyFunction", name, argument});
}

void UI_Login_Panel_Update::Describe(engine::TypeOf<UI_Login_Panel_Update>& type) {
  using Self = UI_Login_Panel_Update;
  // The base brings in the fields of the controls. The methods listed here are those that the
  // template can bind to its buttons and toggles, so a new handler needs an entry too.
  type.Base<LoginPanelControls>()
      .Method<&Self::OnSwitchServerButtonClick>()
      .Method<&Self::OnBackButtonClick>()
      .Method<&Self::DisplayServerList>()
      .Method<&Self::OnServerItemButtonClick>()
      .Method<&Self::OnServerLoginButtonClick>()
      .Method<&Self::OnLoginButtonClick>()
      .Method<&Self::OnClickLoginRetry>()
      .Method<&Self::OnTogglePrivacyClick>()
      .Method<&Self::OnOpenNotice>()
      .Method<&Self::OnResetCache>();
}

}  // namespace pelm
