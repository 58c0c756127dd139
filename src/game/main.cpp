#include "game/main.h"

#include "config/log/debug_log.h"
#include "engine/object/scenes.h"
#include "framework/facade/app_facade.h"

namespace pelm {

static void SwitchLogOn() {
  [[maybe_unused]] static const bool once = [] {
    DebugLog::SetEnableState(true, false);
    FileLogDebug::SetIsEditorState(false, true);
    return true;
  }();
}

Main::Main() { SwitchLogOn(); }

void Main::OnStart() { AppFacade::Instance().StartUp(); }

void Main::CreateGameManagerObj() {
  SwitchLogOn();
  auto& scenes = engine::The<engine::Scenes>();
  if (scenes.FindObject("GameManager"))
    AppFacade::Instance().StartUp();
  else
    scenes.Active().Create("GameManager").Add<Main>();
}

}  // namespace pelm
