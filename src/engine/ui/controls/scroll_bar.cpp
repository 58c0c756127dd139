/*
 * Turns a finger's place on the track into a value from 0 to 1, and lays the handle over the
 * matching part of the track. Presses and drags end in SetValue, as calls from code do, so they
 * share its clamping, drawing and event. Value and size are independent: the handle starts at the
 * value times the room that it leaves free.
 */
#include "engine/ui/controls/scroll_bar.h"

#include <algorithm>

#include "engine/object/scene_object.h"

namespace engine {

void ScrollBar::SetValue(float value) {
  value = std::clamp(value, 0.0f, 1.0f);
  bool is_other = std::exchange(value_, value) != value;
  Show();
  if (is_other && WasActive()) on_changed.Raise(value);
}

void ScrollBar::SetSize(float size) {
  size_ = std::clamp(size, 0.0f, 1.0f);
  if (handle_) handle_->object().SetActive(size_ < 1);  // nothing to scroll, nothing to hold
  Show();
}

void ScrollBar::SetHandle(Ref<Area> handle) {
  handle_ = std::move(handle);
  Show();
}

void ScrollBar::SetDirection(Direction direction) {
  direction_ = direction;
  Show();
}

void ScrollBar::TurnedOn() {
  Control::TurnedOn();
  Show();
}

void ScrollBar::Show() {
  if (WasActive() && handle_) Cover(*handle_, direction_, Start(), Start() + size_);
}

std::optional<float> ScrollBar::PartUnderFinger(const PointerEvent& event) const {
  const Area* track = handle_ ? handle_->Outer() : nullptr;
  return IsUsable() && track ? PartUnder(event, *track, direction_) : std::nullopt;
}

void ScrollBar::OnPointerDown(PointerEvent& event) {
  Control::OnPointerDown(event);
  std::optional<float> part = PartUnderFinger(event);
  if (!part) return;
  // With value 0.5 and size 0.2 the handle covers 0.4 to 0.6. A press at 0.45 gives a grip of 0.05
  // and moves nothing; one at 0.8 puts the handle's middle there, for a value of 0.875.
  grip_ = *part - Start();
  if (grip_ >= 0 && grip_ <= size_) return;
  grip_ = size_ / 2;  // beside the handle, which comes under the finger
  OnDrag(event);
}

void ScrollBar::OnDrag(PointerEvent& event) {
  std::optional<float> part = PartUnderFinger(event);
  // Start() solved for the value. A handle as long as the track would make this divide by zero.
  if (part && size_ < 1) SetValue((*part - grip_) / (1 - size_));
}

void ScrollBar::Describe(TypeOf<ScrollBar>& type) {
  type.ForScripts("Engine.UI")
      .Base<Control>()
      .Property("value", &ScrollBar::Value, &ScrollBar::SetValue)
      .Property("size", &ScrollBar::Size, &ScrollBar::SetSize)
      .Property("handle", &ScrollBar::Handle, &ScrollBar::SetHandle)
      .Property("direction", &ScrollBar::GetDirection, &ScrollBar::SetDirection)
      .Field("onChanged", &ScrollBar::on_changed);
}

}  // namespace engine
