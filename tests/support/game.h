#pragma once

#include "assets/resource_manager.h"
#include "framework/facade/app_facade.h"
#include "game/main.h"
#include "script/host/lua_manager.h"
#include "tests/support/panels.h"

namespace tests {

/// The game with its scripts, but without a launch, a login and servers.
class Game : public Panels {
 protected:
  void Start() {
    pelm::ResourceManager::GetInst().LoadResource([] { pelm::Main::CreateGameManagerObj(); });
    WaitUntil([] { return pelm::ResourceManager::GetInst().ResourceLoadOk; });
    Frames(10);
  }
  void StartSampleGame() { UseSample(), Start(); }

  static pelm::LuaManager& Scripts() {
    return *pelm::AppFacade::Instance().GetManager<pelm::LuaManager>("LuaManager");
  }
};

}  // namespace tests
