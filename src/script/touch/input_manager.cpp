/*
 * Owns one tap and one pan gesture and passes what they report to the receivers. ResetInputManager
 * builds both from the current limits, and the enable flags decide whether they are registered
 * with the engine's gestures.
 */
#include "script/touch/input_manager.h"

#include <algorithm>

#include "engine/input/gestures.h"

namespace pelm {

using engine::The;

void InputManager::OnCreate() {
  // Must come first, since the two calls after it register the gestures made here. Both flags are
  // still false at this point, so the reset itself registers nothing.
  ResetInputManager();
  SetEnableTap(true);
  SetEnablePan(true);
}

void InputManager::ResetInputManager() {
  tap_ = std::make_shared<engine::TapGesture>(TapMaxDuration, TapMaxDeltaMovement);
  pan_ = std::make_shared<engine::PanGesture>(PanMinDistance);
  const auto tell = [this](auto call) {
    return [this, call](const auto& gesture) {
      // The loop runs over a copy, and the check against the real list skips a receiver that an
      // earlier one has just removed. One that is added meanwhile hears only of the next report.
      for (IInputReceiver* receiver : std::vector(receivers_)) {  // one may remove others
        if (std::ranges::count(receivers_, receiver)) (receiver->*call)(gesture);
      }
    };
  };
  tap_->on_tap.Add(tell(&IInputReceiver::OnGestureTap));
  pan_->on_pan.Add(tell(&IInputReceiver::OnGesturePan));
  pan_->on_end.Add(tell(&IInputReceiver::OnGesturePanComplete));
  if (tap_enabled_) The<engine::Gestures>().Add(tap_);
  if (pan_enabled_) The<engine::Gestures>().Add(pan_);
}

void InputManager::SetEnableTap(bool enable) {
  // Without this, enabling twice would register the same gesture twice.
  if (enable == tap_enabled_) return;
  tap_enabled_ = enable;
  enable ? The<engine::Gestures>().Add(tap_) : The<engine::Gestures>().Remove(tap_);
}

void InputManager::SetEnablePan(bool enable) {
  if (enable == pan_enabled_) return;
  pan_enabled_ = enable;
  enable ? The<engine::Gestures>().Add(pan_) : The<engine::Gestures>().Remove(pan_);
}

void InputManager::AddReceiver(IInputReceiver& receiver) {
  if (!std::ranges::count(receivers_, &receiver)) receivers_.push_back(&receiver);
}

void InputManager::RemoveReceiver(IInputReceiver& receiver) { std::erase(receivers_, &receiver); }

}  // namespace pelm
