#include "game/reset_sequence.h"

#include "actor/camera/camera_module.h"
#include "assets/asset_bundle_module.h"
#include "assets/pools/pool_module.h"
#include "assets/resource_manager.h"
#include "config/visit.h"
#include "engine/base/log.h"
#include "game/game_manager.h"
#include "scene/scheduler/scene_scheduler_native.h"
#include "script/host/call_method.h"
#include "script/host/lua_manager.h"
#include "script/panels/panel_manager.h"
#include "script/timers/script_timer.h"
#include "script/transitions/ui_fade_in_out_manager.h"
#include "script/transitions/ui_switch_screen_update.h"
#include "script/ui/ui_tools.h"

namespace pelm {

template <class Step>
static void Try(Step step) {
  engine::Guard("A step of the game's reset", step);
}

/// Until no bundle is loading; not even a frame if none is.
static engine::Routine BundlesLoaded() {
  const auto is_loading = [] {
    AssetBundleModule* bundles = AssetBundleModule::GetInst();
    return bundles && bundles->IsLoadingAB();
  };
  while (is_loading()) co_await engine::NextFrame();
}

static void EndScreens() {
  Try([] {
    if (UI_FadeInOut_Manager::IsExist()) UI_FadeInOut_Manager::GetInst().CloseUI();
  });
}

static void EndAssets() {
  Try([] { Module<PoolModule>().Clear(true); });
  Try([] {
    if (AssetBundleModule* bundles = AssetBundleModule::GetInst()) bundles->AssetBundleModuleReset();
  });
  Try([] { Module<ScalableScriptTimer>().Reset(); });
  Try([] { Module<NormalScriptTimer>().Reset(); });
  Try([] { ResourceManager::Reset(); });
}

static void EndScripts() {
  Try([] {
    if (auto* scripts = LuaManager::Find()) scripts->Close();
  });
}

/// A change of scenes that is under way would go on in the launcher, which has taken its scenes away.
static void EndScenes() {
  Try([] {
    SceneSchedulerNative* scheduler = SceneSchedulerNative::Instance();
    if (scheduler && scheduler->Core().HasScenes()) scheduler->Core().Clear();
  });
}

engine::Routine ResetSequence() {
  Try([] { Module<CameraModule>().ResetModule(); });
  Try([] { UI_SwitchScreen_Update::ReleaseAll(); });
  co_await BundlesLoaded();
  Try([] { CallMethod("Game", "Clear"); });
  EndScreens();
  co_await BundlesLoaded();  // that may have asked for some
  Try([] { PanelManager::Clear(); });
  co_await engine::NextFrame();

  EndAssets();
  co_await engine::NextFrame();

  EndScripts();
  Try([] { UITools::HideAllUI(false); });  // scripts may have hidden it, and can't undo that any more
  co_await engine::NextFrame();

  EndScenes();
  Try([] { PanelManager::Clear(); });  // those that scripts have opened while all this ended
  engine::The<Visit>().End();
  GameManager::initialize = false;
}

}  // namespace pelm
