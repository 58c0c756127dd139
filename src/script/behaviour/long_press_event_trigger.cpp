/*
 * Measures how long a pointer is held down. OnPointerDown starts a press, Update counts the delay
 * down and raises OnLongPress, and OnPointerUp tells from last_long_press_ whether the press was
 * short. Leaving the object or losing the pointer clears is_down_, which stops Update and rules
 * out OnPress.
 */
#include "script/behaviour/long_press_event_trigger.h"

#include "engine/base/clock.h"
#include "engine/type/type_of.h"

namespace pelm {

using engine::The;

void LongPressEventTrigger::OnPointerDown(engine::PointerEvent&) {
  is_down_ = true;
  last_long_press_ = 0;
  delay_left_ = TimeDelay;
  OnDown.Raise();
}

void LongPressEventTrigger::Update() {
  if (!is_down_) return;
  const auto& clock = The<engine::Clock>();
  delay_left_ -= clock.FrameTime();
  if (delay_left_ > 0) return;
  // When repeating, the time since the last call counts: with an interval of 0.1 and frames of
  // 0.04 seconds, every third frame calls. Otherwise there is one call, while last_long_press_ is
  // still 0.
  const bool is_due = IsRepeat ? clock.Time() - last_long_press_ > TimeInterval : last_long_press_ == 0;
  if (!is_due) return;
  OnLongPress.Raise();
  last_long_press_ = clock.Time();
}

void LongPressEventTrigger::OnPointerUp(engine::PointerEvent& event) {
  const bool was_short = is_down_ && !IsRepeat && last_long_press_ == 0 && !event.is_dragging;
  is_down_ = false;
  // A listener to OnPress may destroy this object, so the reference is tested before OnUp is
  // raised.
  const engine::Ref self(this);
  if (was_short) OnPress.Raise();
  if (self) OnUp.Raise();
}

void LongPressEventTrigger::OnPointerExit(engine::PointerEvent&) { is_down_ = false; }

void LongPressEventTrigger::Describe(engine::TypeOf<LongPressEventTrigger>& type) {
  type.ForScripts()
      .Field<&LongPressEventTrigger::TimeInterval>()
      .Field<&LongPressEventTrigger::TimeDelay>()
      .Field<&LongPressEventTrigger::IsRepeat>()
      .Field<&LongPressEventTrigger::OnLongPress>()
      .Field<&LongPressEventTrigger::OnPress>()
      .Field<&LongPressEventTrigger::OnUp>()
      .Field<&LongPressEventTrigger::OnDown>()
      .Method<&LongPressEventTrigger::OnPointerDown>()
      .Method<&LongPressEventTrigger::OnPointerUp>()
      .Method<&LongPressEventTrigger::OnPointerExit>();
}

}  // namespace pelm
