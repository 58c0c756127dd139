/*
 * Covers a change of scenes with a fade to black or with the loading panel. Start and Complete
 * both branch on LoadingType, so it has to stay the same between them. The fade waits for the fade
 * manager's callback, and is_black_ tells the destructor whether a black screen is still its to
 * remove. The panel is shared by all instances, which is why the static Abort can close it.
 */
#include "launch/loading/loading_manager.h"

#include <memory>

#include "config/visit.h"
#include "engine/object/scene_object.h"
#include "engine/object/scenes.h"
#include "script/boxes/ui_message_box_manager.h"
#include "script/panels/owned_panel.h"
#include "script/transitions/ui_fade_in_out_manager.h"
#include "script/ui/ui_manager.h"

namespace pelm {

using engine::The;

static constexpr const char* kScene = "Loading";

namespace {

/// One for all changes: it may still be open, or on its way, when the next one begins.
struct Screen {
  OwnedPanel panel{"UI_Loading_Panel"};
};

void TakeBlackAway() {
  if (UI_FadeInOut_Manager::IsExist()) UI_FadeInOut_Manager::GetInst().CloseUI();
}

/// A fade back to the scene. Whoever stops it sees the scene at once.
struct Uncovering {
  // Runs as well when the routine is destroyed halfway through its fade.
  ~Uncovering() { TakeBlackAway(); }
};

}  // namespace

LoadingManager::~LoadingManager() {
  if (is_black_) TakeBlackAway();
}

static engine::Routine Fade(void (UI_FadeInOut_Manager::*fade)(float, engine::Callable, std::function<void()>),
                            float seconds) {
  // Shared with the callback, which may outlive this routine if the routine is stopped.
  const auto is_done = std::make_shared<bool>(false);
  (UI_FadeInOut_Manager::GetInst().*fade)(seconds, {}, [is_done] { *is_done = true; });
  // If the manager or its panel goes away, the callback may never come, so that ends the wait too.
  const auto goes_on = [] { return UI_FadeInOut_Manager::IsExist() && UI_FadeInOut_Manager::GetInst().HasPanel(); };
  co_await engine::Until([&] { return *is_done || !goes_on(); });
}

engine::Routine LoadingManager::Start() {
  if (LoadingType == DisplayLoadingType::Fade) {
    TakeBlackAway();
    // Set before the wait, so that the destructor also cleans up after a Start that was stopped
    // midway.
    is_black_ = true;
    co_await Fade(&UI_FadeInOut_Manager::FadeIn, FadeDuration);
  } else if (LoadingType == DisplayLoadingType::Scene) {
    auto& scenes = The<engine::Scenes>();
    engine::Scene* scene = scenes.Find(kScene);
    scenes.SetActive(scene ? *scene : scenes.Create(kScene));
    UI_MessageBox_Manager::GetInst().CloseUI();
    OwnedPanel& panel = OfVisit<Screen>().panel;
    panel.Show();
    while (panel.IsComing()) co_await engine::NextFrame();
  }
}

engine::Routine LoadingManager::Complete() {
  if (LoadingType == DisplayLoadingType::Fade) {
    // From here on Uncovering removes the black. Left set, the flag would let the destructor take
    // away the black of a later change.
    is_black_ = false;
    const Uncovering uncovering;
    co_await Fade(&UI_FadeInOut_Manager::FadeOut, FadeDuration);
  } else if (LoadingType == DisplayLoadingType::Scene) {
    if (engine::Scene* scene = The<engine::Scenes>().Find(kScene)) The<engine::Scenes>().Unload(*scene);
    Abort();
    if (UIManager* root = UIManager::GetInst()) root->Reset();
  }
}

void LoadingManager::Abort() { OfVisit<Screen>().panel.Close(); }

}  // namespace pelm
