#include "login/login_manager.h"

#include "engine/base/log.h"
#include "engine/object/scene_object.h"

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

static void Miss(const char* what) {
  engine::The<engine::Log>().Warning(std::string("[LoginManager] There is no login yet ") + what);
}

void LoginManager::Logout() { Miss("to undo"); }
void LoginManager::JumpToCheckUpdate() { Miss("to lead back to the launcher"); }
void LoginManager::QueueToEnterGame(int) { Miss("that could wait for the server"); }
void LoginManager::ReadyToEnterGame() { Miss("that could go on into the game"); }
void LoginManager::OnLogout(Packet::LogoutNtf::Reason) { Miss("that the server could end"); }

}  // namespace pelm
