/*
 * Recognises taps, pans and touches of an area from the list of touches that Follow gets once a
 * frame. Each gesture keeps just enough between frames to know its finger or its phase, and raises
 * its events from within Follow. Take copies the touch into the base class first, so that
 * listeners read the current position and control.
 */
#include "engine/input/gesture.h"

#include <algorithm>

#include "engine/device/device.h"

namespace engine {

// At 254 dots per inch, 0.5 cm is 0.5 / 2.54 * 254 = 50 pixels.
static float Pixels(float centimetres) { return centimetres / 2.54f * The<Device>().dots_per_inch; }

void Gesture::Take(const Touch& touch) {
  position_ = touch.position;
  began_over_interface_ = touch.began_over_interface;
  control_ = touch.control;
}

bool TapGesture::MayBecomeTap(const Touch& touch) const {
  return touch.seconds <= longest_seconds && touch.farthest <= Pixels(farthest_cm) &&
         (!within || within->Contains(touch.position));
}

void TapGesture::Follow(std::span<const Touch> touches) {
  for (const Touch& touch : touches) {
    // A second finger clears the first, and neither can become a tap any more, since only going
    // down sets finger_.
    if (touch.went_down) finger_ = finger_ ? std::nullopt : std::optional(touch.id);  // two at once are no tap
    if (touch.id != finger_) continue;
    if (!MayBecomeTap(touch)) {
      finger_.reset();
    } else if (touch.went_up) {
      finger_.reset();
      Take(touch);
      on_tap.Raise(*this);
    }
  }
}

void PanGesture::Follow(std::span<const Touch> touches) {
  touches = touches.first(std::min(touches.size(), most_fingers));
  if (touches.empty() || touches.size() < least_fingers) return;
  // A pan starts only in a frame in which one of its fingers goes down. Fingers that already rest
  // on the screen don't start one.
  if (!is_followed_ && std::ranges::none_of(touches, &Touch::went_down)) return;

  Vector2 position(0, 0), delta(0, 0);
  for (const Touch& touch : touches) {
    position += touch.position;
    delta += touch.delta;
  }
  Take(touches.front());
  position_ = position / float(touches.size());
  delta_ = delta / float(touches.size());
  if (!std::exchange(is_followed_, true)) {
    began_at_ = position_;
    moved_ = {0, 0};
  }
  moved_ += delta_;
  // The way is a sum of steps with their direction: 30 pixels right and 30 back make 0. Once it is
  // a pan it stays one, however near it returns.
  is_pan_ |= glm::length(moved_) >= Pixels(least_cm);
  if (is_pan_ && (tells_at_rest || delta_ != Vector2(0, 0))) on_pan.Raise(*this);

  // Lifted fingers are still in the list in their last frame, so they are counted out here.
  size_t staying = std::ranges::count(touches, false, &Touch::went_up);
  if (staying >= least_fingers) return;
  is_followed_ = false;
  if (std::exchange(is_pan_, false)) on_end.Raise(*this);
}

void TouchPad::Follow(std::span<const Touch> touches) {
  for (const Touch& touch : touches) {
    if (!finger_ && touch.went_down && pixels.Contains(touch.position)) finger_ = touch.id;
    if (touch.id != finger_) continue;
    Take(touch);
    on_touch.Raise(*this);
    if (!touch.went_up || !finger_) continue;  // the listener may have removed it
    finger_.reset();
    on_end.Raise(*this);
  }
}

void AnyTouch::Follow(std::span<const Touch> touches) {
  auto touch = std::ranges::find_if(
      touches, [&](const Touch& touch) { return !touch.went_up && pixels.Contains(touch.position); });
  bool is_touched = touch != touches.end();
  if (is_touched) Take(*touch);
  if (std::exchange(is_touched_, is_touched) == is_touched) return;
  (is_touched ? on_enter : on_exit).Raise(*this);
}

}  // namespace engine
