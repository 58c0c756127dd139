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

void LoginManager::Logout() { engine::The<engine::Log>().Warning("[LoginManager] There is no login yet to undo"); }

void LoginManager::JumpToCheckUpdate() {
  engine::The<engine::Log>().Warning("[LoginManager] There is no way back to the launcher yet");
}

}  // namespace pelm
