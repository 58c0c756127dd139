/*
 * Holds the one fade panel and sends requests to the UI_FadeInOut_Update on its root. GetInst
 * creates the manager and begins to show the panel, FadeIn and FadeOut differ only in the
 * direction they give to Fade, and CloseUI ends it all, so that the next GetInst starts afresh.
 */
#include "script/transitions/ui_fade_in_out_manager.h"

#include "config/client/client.h"
#include "config/visit.h"
#include "engine/object/scene_object.h"
#include "script/transitions/ui_fade_in_out_update.h"

namespace pelm {

using Instance = std::shared_ptr<UI_FadeInOut_Manager>;

bool UI_FadeInOut_Manager::IsExist() { return OfVisit<Instance>() != nullptr; }

UI_FadeInOut_Manager& UI_FadeInOut_Manager::GetInst() {
  auto& instance = OfVisit<Instance>();
  if (!instance) {
    instance = std::make_shared<UI_FadeInOut_Manager>();
    instance->panel_.Show();
  }
  return *instance;
}

std::string UI_FadeInOut_Manager::PrefabName() {
  // In a review build, a ReviewUI of "2" would give "UI_Review_FadeInOut_Panel_2".
  return Client::IsReviewBuild ? "UI_Review_FadeInOut_Panel_" + Client::Client_Config().ReviewUI : "UI_FadeInOut_Panel";
}

void UI_FadeInOut_Manager::FadeIn(float duration, engine::Callable luaFunc, std::function<void()> action) {
  Fade(true, duration, std::move(luaFunc), std::move(action));
}

void UI_FadeInOut_Manager::FadeOut(float duration, engine::Callable luaFunc, std::function<void()> action) {
  Fade(false, duration, std::move(luaFunc), std::move(action));
}

void UI_FadeInOut_Manager::Fade(bool to_black, float seconds, engine::Callable script, std::function<void()> action) {
  // Joins both callbacks into one for the timer: the script's runs first, and an empty one is
  // skipped.
  const auto call_both = [script = std::move(script), action = std::move(action)] {
    if (script) script();
    if (action) action();
  };
  // Everything is captured by copy, since this may run only once the panel has loaded, after Fade
  // has returned.
  panel_.Show([=](engine::SceneObject& panel) {
    if (auto* cover = panel.Get<UI_FadeInOut_Update>()) cover->Fade(to_black, seconds, call_both);
  });
}

void UI_FadeInOut_Manager::CloseUI() {
  // Keeps this object alive to the end of the method, as the next line may drop the last other
  // pointer to it.
  const auto self = shared_from_this();
  // A newer instance, if there is one, stays in place.
  if (OfVisit<Instance>() == self) OfVisit<Instance>() = nullptr;
  if (auto* cover = panel_.Get<UI_FadeInOut_Update>()) cover->Forget();
  panel_.Close();
}

void UI_FadeInOut_Manager::Describe(engine::TypeOf<UI_FadeInOut_Manager>& type) {
  type.ForScripts()
      .Static<&GetInst>()
      .Static<&IsExist>()
      .Method<&UI_FadeInOut_Manager::FadeIn>()
      .Method<&UI_FadeInOut_Manager::FadeOut>()
      .Method<&UI_FadeInOut_Manager::CloseUI>()
      .Computed("PrefabName", [](const UI_FadeInOut_Manager&) { return PrefabName(); });
}

}  // namespace pelm
