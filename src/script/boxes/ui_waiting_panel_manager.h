#pragma once

#include "script/panels/owned_panel.h"

namespace pelm {

/// What the player waits for: the servers, which the panel says in words, or anything else.
enum class FloatType { NETCONNECTING, NORMALWAITTING };
void Describe(engine::TypeOf<FloatType>& type);

/// Asks the player to wait. Whoever begins something that takes time calls ShowUI, and HideUI when it has ended; the
/// panel is there until nobody waits any more. It catches all touches at once, and is seen only after a while.
///
/// What is begun before the panel has loaded doesn't count.
class UI_Waiting_Panel_Manager : public engine::SharedObject {
 public:
  static UI_Waiting_Panel_Manager& GetInstance();  // made on first use, and again after it was closed

  static constexpr float kDelay = 0.5f;  // seconds
  void ShowUI(FloatType floatType, float delay = kDelay);
  void HideUI(FloatType floatType);
  void CheckAndHideFloatUI();  // ends all waits
  bool ShowImageBG();          // only catches touches; false if it can't
  void ClosedUI();

  // Nobody sees the panel then. The forced one leaves no exception.
  void SetSilentMode(bool isSilent);
  void SetForceSilentMode(bool isSilent);

  enum class NetConnectingState { NONE, SHOW, HIDE, CLOSED };
  NetConnectingState _netConnectingState = NetConnectingState::NONE;

  static void Describe(engine::TypeOf<UI_Waiting_Panel_Manager>& type);

 private:
  void LoadPanel();
  void SetShown(bool shown);
  void StartDelayedShow(float delay, bool hides_text);
  void HidePanel();
  bool IsSilent() const { return is_silent_ || is_force_silent_; }

  OwnedPanel panel_{"UI_NetConnecting_Panel"};
  engine::Ref<engine::SceneObject> background_, touch_catcher_;
  int server_waits_ = 0, other_waits_ = 0;
  bool is_silent_ = false, is_force_silent_ = false;
};

}  // namespace pelm
