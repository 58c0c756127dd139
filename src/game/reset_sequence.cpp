#include "game/reset_sequence.h"

#include "actor/camera/camera_module.h"
#include "assets/asset_bundle_module.h"
#include "assets/resource_manager.h"
#include "engine/base/log.h"
#include "framework/facade/app_facade.h"
#include "game/game_manager.h"
#include "scene/home/game_home_scene_control.h"
#include "script/host/lua_manager.h"
#include "script/host/util.h"
#include "script/timers/script_timer.h"
#include "script/transitions/ui_fade_in_out_manager.h"
#include "script/transitions/ui_switch_screen_update.h"
#include "script/ui/panel_manager.h"
#include "text/language_service.h"
#include "text/word_filter_manager.h"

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

engine::Routine ResetSequence() {
  Try([] { Module<CameraModule>().ResetModule(); });
  Try([] { UI_SwitchScreen_Update::ReleaseAll(); });
  co_await BundlesLoaded();
  Try([] { Util::CallMethod("Game", "Clear"); });
  Try([] { LanguageService::Instance().Clear(); });
  Try([] {
    if (UI_FadeInOut_Manager::IsExist()) UI_FadeInOut_Manager::GetInst().CloseUI();
  });
  co_await BundlesLoaded();  // that may have asked for some
  Try([] { PanelManager::Clear(); });
  co_await engine::NextFrame();

  Try([] {
    if (AssetBundleModule* bundles = AssetBundleModule::GetInst()) bundles->AssetBundleModuleReset();
  });
  Try([] { Module<ScalableScriptTimer>().Reset(); });
  Try([] { Module<NormalScriptTimer>().Reset(); });
  Try([] { ResourceManager::Reset(); });
  co_await engine::NextFrame();

  Try([] {
    if (auto* scripts = AppFacade::Instance().GetManager<LuaManager>("LuaManager")) scripts->Close();
  });
  co_await engine::NextFrame();

  Try([] { WordFilterManager::Instance().Release(); });
  GameManager::initialize = false;
  GameHomeSceneControl::isFirstEnterHome = true;
}

}  // namespace pelm
