#pragma once

#include "engine/input/input.h"
#include "engine/object/scene_object.h"

namespace tests {

/// A finger on the screen of the test world. Everything that it does takes a frame.
class Finger {
 public:
  explicit Finger(int id = 0) : id_(id) {}
  static Finger Mouse() { return Finger(engine::Input::kMouse); }

  void Press(engine::Vector2 pixel);
  void Move(engine::Vector2 pixel);  // the mouse also before it presses
  void Release();

  void Tap(engine::Vector2 pixel);
  void Tap(engine::SceneObject& object);                // in its middle; throws if it can't be pressed there
  void Drag(engine::Vector2 from, engine::Vector2 to);  // with a stop half-way

 private:
  int id_;
};

}  // namespace tests
