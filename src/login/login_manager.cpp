#include "login/login_manager.h"

#include "engine/base/log.h"
#include "engine/object/scene_object.h"
#include "engine/scene/scenes.h"
#include "launch/launch_manager.h"
#include "launch/logo/ui_logo_panel.h"
#include "net/net.h"
#include "update/resource_update_module.h"

namespace pelm {

static engine::Ref<LoginManager> instance;

LoginManager* LoginManager::Instance() { return instance.Get(); }

void LoginManager::OnStart() {
  instance = this;
  object().SurviveSceneChanges();
}

void LoginManager::OnLoginVerifyRep(bool succeeded, std::optional<Packet::Token> token) {
  token_ = std::move(token);
  LoginVerifiedHandler.Raise(succeeded);
}

void LoginManager::ShowLoginPanel() {
  if (!engine::The<engine::Scenes>().IsLoaded("Scenes_Login")) return;
  const auto take_over = [](const engine::SceneObject&) {
    if (ResourceUpdateModule* update = ResourceUpdateModule::GetInst()) update->CloseUpdateUI();
    if (UI_Logo_Panel* logo = UI_Logo_Panel::GetInst()) logo->CloseUI();
  };
  panel_.Show(take_over);
}

void LoginManager::JumpToCheckUpdate() {
  if (!return_.IsDone()) return;
  panel_.Close();
  Net::Instance().Close();
  return_ = StartRoutine(LaunchManager::Instance().Restart());
}

static void Miss(const char* what) {
  engine::The<engine::Log>().Warning(std::string("[LoginManager] There is no login yet ") + what);
}

void LoginManager::Logout() { Miss("to undo"); }
void LoginManager::QueueToEnterGame(int) { Miss("that could wait for the server"); }
void LoginManager::ReadyToEnterGame() { Miss("that could go on into the game"); }
void LoginManager::OnLogout(Packet::LogoutNtf::Reason) { Miss("that the server could end"); }

}  // namespace pelm
