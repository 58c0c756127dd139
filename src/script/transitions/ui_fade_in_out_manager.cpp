#include "script/transitions/ui_fade_in_out_manager.h"

#include "config/client/client.h"
#include "engine/object/scene_object.h"
#include "script/transitions/ui_fade_in_out_update.h"
#include "script/ui/panel_manager.h"

namespace pelm {

static std::shared_ptr<UI_FadeInOut_Manager> instance;

bool UI_FadeInOut_Manager::IsExist() { return instance != nullptr; }

UI_FadeInOut_Manager& UI_FadeInOut_Manager::GetInst() {
  if (!instance) {
    instance = std::make_shared<UI_FadeInOut_Manager>();
    instance->LoadPanel();
  }
  return *instance;
}

std::string UI_FadeInOut_Manager::PrefabName() {
  return Client::IsReviewBuild ? "UI_Review_FadeInOut_Panel_" + Client::Client_Config().ReviewUI : "UI_FadeInOut_Panel";
}

void UI_FadeInOut_Manager::LoadPanel() {
  loading_ = PanelManager::CreatePanel(
      PrefabName(), [self = engine::Ref(this)](engine::SceneObject& panel) { self->PanelCreated(panel); }, false);
}

void UI_FadeInOut_Manager::PanelCreated(engine::SceneObject& panel) {
  loading_.reset();
  panel_ = panel.Get<UI_FadeInOut_Update>();
  if (auto request = std::exchange(waiting_, {})) Play(std::move(*request));
}

/// Calls those that were given.
static std::function<void()> Both(engine::Callable script, std::function<void()> action) {
  return [script = std::move(script), action = std::move(action)] {
    if (script) script();
    if (action) action();
  };
}

void UI_FadeInOut_Manager::FadeIn(float duration, engine::Callable luaFunc, std::function<void()> action) {
  Play({true, duration, Both(std::move(luaFunc), std::move(action))});
}

void UI_FadeInOut_Manager::FadeOut(float duration, engine::Callable luaFunc, std::function<void()> action) {
  Play({false, duration, Both(std::move(luaFunc), std::move(action))});
}

void UI_FadeInOut_Manager::Play(Request request) {
  if (panel_) return panel_->Fade(request.to_black, request.seconds, std::move(request.when_done));
  waiting_ = std::move(request);
  if (!loading_) LoadPanel();  // somebody has closed all panels
}

void UI_FadeInOut_Manager::CloseUI() {
  const auto self = shared_from_this();
  if (instance == self) instance = nullptr;
  waiting_.reset();
  if (loading_) PanelManager::GiveUp(*loading_);
  if (panel_) panel_->CloseUI();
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
