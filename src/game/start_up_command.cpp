/*
 * Builds the game's managers when START_UP is sent. Execute first gives the scene object
 * "GlobalGenerator" an AppView, if there is such an object, and then adds the managers through the
 * facade one by one. Their order matters, because each can look up only its predecessors while it
 * is being created.
 */
#include "game/start_up_command.h"

#include "assets/bundle_load_manager.h"
#include "assets/resource_manager.h"
#include "framework/facade/app_facade.h"
#include "framework/facade/app_view.h"
#include "framework/thread_manager.h"
#include "framework/timer_manager.h"
#include "game/game_manager.h"
#include "login/login_manager.h"
#include "render/audio_manager.h"
#include "scene/scheduler/scene_scheduler_native.h"
#include "script/host/lua_manager.h"
#include "script/panels/panel_manager.h"
#include "script/touch/input_manager.h"
#include "sdk/sdk_push_xg.h"
#include "update/download_manager.h"

namespace pelm {

void StartUpCommand::Execute(const Message&) {
  if (engine::SceneObject* object = engine::The<engine::Scenes>().FindObject("GlobalGenerator")) object->Add<AppView>();

  // While a manager is being created it finds those above it only.
  AppFacade& facade = AppFacade::Instance();
  // The string is a name of its own and doesn't follow the type: TimerManager goes by
  // "TimeManager", InputManager by "UserInput". Renaming a class leaves it as it is.
  facade.AddManager<LoginManager>("LoginManager");
  facade.AddManager<LuaManager>("LuaManager");
  facade.AddManager<SceneSchedulerNative>("SceneScheduler");
  facade.AddManager<BundleLoadManager>("BundleManager");
  facade.AddManager<PanelManager>("PanelManager");
  facade.AddManager<TimerManager>("TimeManager");
  facade.AddManager<ResourceManager>("ResourceManager");
  facade.AddManager<ThreadManager>("ThreadManager");
  // While it is created it can find the eight above, such as LuaManager and ResourceManager, but
  // not InputManager or DownloadManager.
  facade.AddManager<GameManager>("GameManager");
  facade.AddManager<InputManager>("UserInput");
  facade.AddManager<AudioManager>("AudioMgr");
  facade.AddManager<SDKPushXG>("PushMgr");
  facade.AddManager<DownloadManager>("DownloadManager");
}

}  // namespace pelm
