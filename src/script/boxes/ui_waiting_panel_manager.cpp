/*
 * Counts two kinds of waits and drives one panel for both. ShowUI raises a count and starts the
 * delayed display through FloatDelayCtrl; HideUI lowers it and hides the panel once nobody waits.
 * Server waits go first: another wait starts the display only when none of them is open. The
 * silent modes keep ShowUI from starting the display, while it goes on counting.
 */
#include "script/boxes/ui_waiting_panel_manager.h"

#include "config/visit.h"
#include "engine/object/scene_object.h"
#include "script/host/call_method.h"
#include "script/timers/float_delay_ctrl.h"

namespace pelm {

using Instance = std::shared_ptr<UI_Waiting_Panel_Manager>;

UI_Waiting_Panel_Manager& UI_Waiting_Panel_Manager::GetInstance() {
  auto& instance = OfVisit<Instance>();
  if (!instance) {
    instance = std::make_shared<UI_Waiting_Panel_Manager>();
    // The instance is stored before its panel loads, so a GetInstance call made meanwhile finds it
    // and doesn't make a second one.
    instance->LoadPanel();
  }
  return *instance;
}

void UI_Waiting_Panel_Manager::LoadPanel() {
  panel_.Show([this](engine::SceneObject& panel) {
    background_ = panel.Find("Image_BG");
    touch_catcher_ = panel.Find("Button_Recover");
    SetShown(false);
  });
}

void UI_Waiting_Panel_Manager::SetShown(bool shown) {
  // The panel first: what waits to be revealed ends with it.
  for (engine::SceneObject* part : {panel_.Get(), touch_catcher_.Get(), background_.Get()}) {
    if (part) part->SetActive(shown);
  }
}

bool UI_Waiting_Panel_Manager::ShowImageBG() {
  if (!panel_.Get() && !panel_.IsComing()) LoadPanel();  // somebody has closed all panels
  if (!panel_.Get() || !touch_catcher_) return false;
  panel_.Get()->SetActive(true);
  touch_catcher_->SetActive(true);
  return true;
}

void UI_Waiting_Panel_Manager::ShowUI(FloatType floatType, float delay) {
  // The touch catcher goes up here even in silent mode; that mode only holds back the delayed
  // display.
  if (!ShowImageBG()) return;
  if (floatType == FloatType::NETCONNECTING) {
    if (++server_waits_ > 0 && !IsSilent()) StartDelayedShow(delay, false);
  } else if (floatType == FloatType::NORMALWAITTING) {
    if (++other_waits_ > 0 && !IsSilent() && server_waits_ <= 0) StartDelayedShow(delay, true);
  }
}

void UI_Waiting_Panel_Manager::HideUI(FloatType floatType) {
  if (floatType == FloatType::NETCONNECTING) {
    if (--server_waits_ > 0) return;
    // A HideUI whose ShowUI wasn't counted takes 0 to -1. Without the reset, the next ShowUI would
    // only reach 0 and show nothing.
    server_waits_ = 0;
    // With one wait of each kind, the end of the server's leaves 0 and 1, so the display starts
    // anew for the other.
    if (other_waits_ > 0)
      StartDelayedShow(kDelay, true);  // for those, without the words
    else
      HidePanel();
  } else if (floatType == FloatType::NORMALWAITTING) {
    // While a server wait is open, the end of another wait only lowers its count and the panel
    // stays.
    if (--other_waits_ > 0 || server_waits_ > 0) return;
    other_waits_ = 0;
    HidePanel();
  }
}

void UI_Waiting_Panel_Manager::CheckAndHideFloatUI() {
  // Leaves early when nobody waits, so scripts get no needless event from HidePanel.
  if (server_waits_ <= 0 && other_waits_ <= 0) return;
  server_waits_ = other_waits_ = 0;
  HidePanel();
}

void UI_Waiting_Panel_Manager::SetSilentMode(bool isSilent) {
  // The exchange stores the new mode and returns the old one, so setting the same mode twice
  // changes nothing. Without a server wait only the flag changes.
  if (std::exchange(is_silent_, isSilent) == isSilent || server_waits_ <= 0) return;
  if (isSilent)
    HidePanel();
  else
    StartDelayedShow(kDelay, false);
}

void UI_Waiting_Panel_Manager::SetForceSilentMode(bool isSilent) {
  if (std::exchange(is_force_silent_, isSilent) == isSilent) return;
  // Hides the panel whatever kind of wait is open, while SetSilentMode does so only during a
  // server wait.
  if (isSilent)
    HidePanel();
  else
    StartDelayedShow(kDelay, false);
}

void UI_Waiting_Panel_Manager::StartDelayedShow(float delay, bool hides_text) {
  if (!ShowImageBG()) return;
  if (auto* panel = panel_.Get<FloatDelayCtrl>()) panel->StartTimeCounter(delay, hides_text);
  // The state is SHOW from the start of the delay, not from the moment the panel is seen.
  _netConnectingState = NetConnectingState::SHOW;
}

void UI_Waiting_Panel_Manager::HidePanel() {
  if (!panel_.Get() || !touch_catcher_ || !background_) return;
  // Scripts hear of it while the parts are still on and the state is still the former one.
  CallMethod("EventManager", "OnGlobalEvent", {"OnWaittingPanelVisible", false});
  _netConnectingState = NetConnectingState::HIDE;
  SetShown(false);
}

void UI_Waiting_Panel_Manager::ClosedUI() {
  // Keeps this object alive to the end of the method, as clearing the instance below may drop its
  // last other owner.
  const auto self = shared_from_this();
  _netConnectingState = NetConnectingState::HIDE;
  panel_.Close();
  // If a newer instance has taken the place of this one, it stays.
  if (OfVisit<Instance>() == self) OfVisit<Instance>() = nullptr;
}

void Describe(engine::TypeOf<FloatType>& type) { type.ForScripts().AllConstants(); }

void UI_Waiting_Panel_Manager::Describe(engine::TypeOf<UI_Waiting_Panel_Manager>& type) {
  using Self = UI_Waiting_Panel_Manager;
  // A method pointer carries no default argument, so the second ShowUI gives scripts the call
  // without a delay, which then is kDelay.
  type.ForScripts()
      .Constructor<>()
      .Static<&GetInstance>()
      .Method<&Self::ShowImageBG>()
      .Method<&Self::SetSilentMode>()
      .Method<&Self::SetForceSilentMode>()
      .Method<&Self::ShowUI>()
      .Method("ShowUI", [](Self& self, FloatType floatType) { self.ShowUI(floatType); })
      .Method<&Self::HideUI>()
      .Method<&Self::CheckAndHideFloatUI>()
      .Method<&Self::ClosedUI>()
      .Field<&Self::_netConnectingState>();
}

}  // namespace pelm
