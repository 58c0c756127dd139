/*
 * Collects what is reported from outside in a queue and turns it into the state of one frame at a
 * time. Update first clears what held for the last frame only, then applies reports until one
 * returns false. That one and all behind it wait for the next frame, which keeps their order. A
 * press and a lift reported together thus become two frames: the first has went_down, the second
 * went_up.
 */
#include "engine/input/input.h"

#include <algorithm>

namespace engine {

Finger* Input::Find(int finger) {
  auto found = std::ranges::find(fingers_, finger, &Finger::id);
  return found == fingers_.end() ? nullptr : &*found;
}

float Input::Axis(std::string_view name) const {
  auto found = axes_.find(name);
  return found == axes_.end() ? 0 : found->second;
}

void Input::SetAxis(std::string_view name, float value) { axes_[std::string(name)] = std::clamp(value, -1.0f, 1.0f); }

void Input::Press(int finger, Vector2 pixel) {
  reports_.push_back([=, this] {
    Finger* known = Find(finger);
    // The finger is still listed in the frame in which it was lifted. Its next press has to wait
    // until Update has removed it.
    if (known && known->went_up) return false;
    if (!typed_.empty()) return false;  // that isn't for the field that this press selects
    if (!known) {
      fingers_.push_back({.id = finger, .position = pixel, .went_down = true});
      if (finger == kMouse) hover_.reset();
    }
    return true;
  });
}

void Input::Move(int finger, Vector2 pixel) {
  reports_.push_back([=, this] {
    Finger* known = Find(finger);
    if (!known && finger == kMouse) hover_ = pixel;
    if (!known) return true;
    if (known->went_down || known->went_up) return false;  // a press is seen where it happened
    // Several moves in one frame add up: 3 pixels and then 4 give a delta of 7.
    known->delta += pixel - known->position;
    known->position = pixel;
    return true;
  });
}

void Input::Lift(int finger) {
  reports_.push_back([=, this] {
    Finger* known = Find(finger);
    if (!known || known->went_up) return true;
    if (known->went_down) return false;
    known->went_up = true;
    // The released mouse hovers where it was let go, without waiting for another move.
    if (finger == kMouse) hover_ = known->position;
    return true;
  });
}

void Input::PressKey(Key key) {
  reports_.push_back([=, this] {
    KeyState& state = keys_[int(key)];
    if (state.went_up) return false;
    // A key that repeats while it is held is already down, so it doesn't go down anew.
    state.went_down |= !state.is_down;
    state.is_down = true;
    return true;
  });
}

void Input::LiftKey(Key key) {
  reports_.push_back([=, this] {
    KeyState& state = keys_[int(key)];
    if (state.went_down) return false;
    state.went_up |= state.is_down;
    state.is_down = false;
    return true;
  });
}

void Input::Type(std::string text) {
  reports_.push_back([text = std::move(text), this] {
    typed_.push_back({.text = text});
    return true;
  });
}

void Input::Type(EditKey key) {
  reports_.push_back([=, this] {
    typed_.push_back({.key = key});
    return true;
  });
}

void Input::TurnWheel(Vector2 notches) {
  reports_.push_back([=, this] {
    wheel_ += notches;
    return true;
  });
}

void Input::Update() {
  // Lifted fingers were kept for one frame so that others could see went_up.
  std::erase_if(fingers_, std::mem_fn(&Finger::went_up));
  for (Finger& finger : fingers_) {
    finger.went_down = false;
    finger.delta = {0, 0};
  }
  for (KeyState& key : keys_) key.went_down = key.went_up = false;
  wheel_ = {0, 0};
  typed_.clear();

  while (!reports_.empty() && reports_.front()()) reports_.pop_front();

  // With neither a finger nor a hovering mouse, the last position stays.
  if (!fingers_.empty())
    position_ = fingers_.front().position;
  else if (hover_)
    position_ = *hover_;
}

}  // namespace engine
