#pragma once

#include <array>
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/input/key.h"
#include "engine/math/math.h"

namespace engine {

/// A finger on the screen, or the mouse with its button held.
struct Finger {
  int id = 0;
  Vector2 position{0, 0};  // pixels from the lower left corner of the screen
  Vector2 delta{0, 0};     // since the last frame
  bool went_down = false;  // in this frame
  bool went_up = false;    // in this frame, which is its last
};

/// What the person does with the device: fingers, keys, a joystick, tilting the phone.
class Input {
 public:
  static constexpr int kMouse = -1;

  // ---- What it is like in this frame.
  const std::vector<Finger>& Fingers() const { return fingers_; }  // in the order of touching
  Vector2 PointerPosition() const { return position_; }            // of the first finger; without one, the last place
  std::optional<Vector2> Hover() const { return hover_; }          // the mouse, if there is one and its button is up
  Vector2 Wheel() const { return wheel_; }                         // notches; up and right are positive

  bool IsDown(Key key) const { return StateOf(key).is_down; }
  bool WentDown(Key key) const { return StateOf(key).went_down; }
  bool WentUp(Key key) const { return StateOf(key).went_up; }

  /// Text, or a key that edits it.
  struct Typed {
    std::string text;
    std::optional<EditKey> key;
  };
  const std::vector<Typed>& TypedNow() const { return typed_; }  // in order

  float Axis(std::string_view name) const;                // -1 to 1; 0 if it was never set
  Vector3 Acceleration() const { return acceleration_; }  // of the device in g, gravity included

  // ---- What windows, tools and tests report. It takes effect with the next frame, and nothing gets lost: a press that
  // is shorter than a frame takes two.
  void Press(int finger, Vector2 pixel);
  void Move(int finger, Vector2 pixel);  // also the mouse when its button is up
  void Lift(int finger);
  void PressKey(Key key);
  void LiftKey(Key key);
  void Type(std::string text);
  void Type(EditKey key);
  void TurnWheel(Vector2 notches);
  bool IsIdle() const { return reports_.empty(); }  // everything has taken effect

  // These take effect at once.
  void SetAxis(std::string_view name, float value);
  void SetAcceleration(Vector3 acceleration) { acceleration_ = acceleration; }

  /// Called by the frame loop.
  void Update();

 private:
  struct KeyState {
    bool is_down = false, went_down = false, went_up = false;
  };
  Finger* Find(int finger);

  std::vector<Finger> fingers_;
  Vector2 position_{0, 0}, wheel_{0, 0};
  std::optional<Vector2> hover_;
  /// Scripts may ask for any number.
  KeyState StateOf(Key key) const { return int(key) >= 0 && int(key) < kKeys ? keys_[int(key)] : KeyState{}; }

  std::array<KeyState, kKeys> keys_;
  std::vector<Typed> typed_;
  std::map<std::string, float, std::less<>> axes_;
  Vector3 acceleration_{0, -1, 0};
  std::deque<std::function<bool()>> reports_;  // each returns false if it has to wait for the next frame
};

}  // namespace engine
