/*
 * Keeps a value within limits and converts between it and a part from 0 to 1 along a track.
 * Fingers go from part to value in OnDrag, and Show goes from value to part for the fill and the
 * handle. Until the slider has been active, values are stored unchecked; TurnedOn then applies the
 * limits without raising on_changed.
 */
#include "engine/ui/controls/slider.h"

#include <algorithm>
#include <cmath>

#include "engine/object/scene_object.h"

namespace engine {

float Slider::Allowed(float value) const {
  if (is_whole_) value = std::round(value);
  // Clamping comes last, so a limit that isn't whole wins: with a maximum of 3.2, 5 becomes 3.2.
  // std::clamp needs its bounds in order, so a maximum below the minimum counts as the minimum.
  return std::clamp(value, min_, std::max(min_, max_));
}

float Slider::Part() const { return max_ > min_ ? (value_ - min_) / (max_ - min_) : 0; }

void Slider::SetValue(float value) {
  if (!WasActive()) {  // its limits may still come
    value_ = value;
    return;
  }
  value = Allowed(value);
  bool is_other = std::exchange(value_, value) != value;
  Show();
  if (is_other) on_changed.Raise(value);
}

void Slider::TurnedOn() {
  Control::TurnedOn();
  value_ = Allowed(value_);
  Show();
}

void Slider::Show() {
  if (!WasActive()) return;
  if (fill_) Cover(*fill_, direction_, 0, Part());
  if (handle_) Cover(*handle_, direction_, Part(), Part());
}

const Area* Slider::Track() const {
  const Area* moving = handle_ ? handle_.Get() : fill_.Get();
  return moving ? moving->Outer() : nullptr;
}

void Slider::OnPointerDown(PointerEvent& event) {
  Control::OnPointerDown(event);
  const Area* track = Track();
  std::optional<float> part = track ? PartUnder(event, *track, direction_) : std::nullopt;
  if (!IsUsable() || !part) return;
  bool on_handle = handle_ && handle_->Contains(event.position, event.camera.Get());
  // In parts of the track. For 0 to 10 at value 4, a press on the handle at 0.43 gives a grip of
  // 0.03, and a drag to 0.63 then sets 6. Beside the handle the value jumps to the finger.
  grip_ = on_handle ? *part - Part() : 0;
  if (!on_handle) OnDrag(event);
}

void Slider::OnDrag(PointerEvent& event) {
  const Area* track = Track();
  std::optional<float> part = track ? PartUnder(event, *track, direction_) : std::nullopt;
  if (IsUsable() && part) SetValue(min_ + (*part - grip_) * (max_ - min_));
}

void Slider::SetMin(float min) {
  min_ = min;
  // The new limit may change the value and raise the event: 8 becomes 5 under a maximum of 5, and
  // stays 5 if the maximum grows again.
  SetValue(value_);
}

void Slider::SetMax(float max) {
  max_ = max;
  SetValue(value_);
}

void Slider::SetWhole(bool whole) {
  is_whole_ = whole;
  SetValue(value_);
}

void Slider::SetFill(Ref<Area> fill) {
  fill_ = std::move(fill);
  Show();
}

void Slider::SetHandle(Ref<Area> handle) {
  handle_ = std::move(handle);
  Show();
}

void Slider::SetDirection(Direction direction) {
  direction_ = direction;
  Show();
}

void Slider::Describe(TypeOf<Slider>& type) {
  type.ForScripts("Engine.UI")
      .Base<Control>()
      .Property("min", &Slider::Min, &Slider::SetMin)
      .Property("max", &Slider::Max, &Slider::SetMax)
      .Property("whole", &Slider::IsWhole, &Slider::SetWhole)
      .Property("value", &Slider::Value, &Slider::SetValue)
      .Property("fill", &Slider::Fill, &Slider::SetFill)
      .Property("handle", &Slider::Handle, &Slider::SetHandle)
      .Property("direction", &Slider::GetDirection, &Slider::SetDirection)
      .Field("onChanged", &Slider::on_changed);
}

}  // namespace engine
