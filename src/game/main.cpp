/*
 * Starts the framework through a scene object: CreateGameManagerObj puts a Main on a new
 * "GameManager", whose OnStart calls StartUp, or calls StartUp at once if that object exists.
 */
#include "game/main.h"

#include "config/log/debug_log.h"
#include "engine/object/scenes.h"
#include "framework/facade/app_facade.h"

namespace pelm {

Main::Main() { DebugLog::SwitchOn(); }

void Main::OnStart() { AppFacade::Instance().StartUp(); }

void Main::CreateGameManagerObj() {
  DebugLog::SwitchOn();
  auto& scenes = engine::The<engine::Scenes>();
  if (scenes.FindObject("GameManager"))
    AppFacade::Instance().StartUp();
  else
    scenes.Active().Create("GameManager").Add<Main>();
}

}  // namespace pelm
