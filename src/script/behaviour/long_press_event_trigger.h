#pragma once

#include "engine/event/component_event.h"
#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"

namespace pelm {

/// Tells a short press of its object from a long one.
class LongPressEventTrigger : public engine::Behaviour,
                              public engine::PointerDownHandler,
                              public engine::PointerUpHandler,
                              public engine::PointerExitHandler,
                              public engine::PointerLostHandler {
 public:
  // Seconds of game time.
  float TimeDelay = 1;        // until a press is long
  float TimeInterval = 0.1f;  // between two calls while a long press lasts
  bool IsRepeat = false;      // calls again and again while it is held; then no press is short

  engine::ComponentEvent<> OnLongPress;
  engine::ComponentEvent<> OnPress;  // a short one has ended, without a drag
  engine::ComponentEvent<> OnUp, OnDown;

  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnPointerExit(engine::PointerEvent& event) override;  // the press is over, and raises no event
  void OnPointerLost(engine::PointerEvent& /*event*/) override { is_down_ = false; }

  static void Describe(engine::TypeOf<LongPressEventTrigger>& type);

 private:
  void Update() override;

  bool is_down_ = false;
  float delay_left_ = 0;
  double last_long_press_ = 0;  // of this press; 0 if there was none yet
};

}  // namespace pelm
