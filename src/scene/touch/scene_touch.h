#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/input/gesture.h"
#include "engine/physics/physics.h"

namespace pelm {

/// What fingers do to a scene: tap on its things, and slide over it. Touches too soon after a click are
/// ignored, wherever that was.
class SceneTouch {
 public:
  using Hits = std::vector<engine::RayHit>;
  std::function<void(const Hits& hits)> on_tap;           // all that lies under the finger, nearest first
  std::function<void(engine::Vector2 began_at)> on_drag;  // every frame from when it has left that place

  float least_drag = 1;  // pixels
  /// In the part of the screen at its lower left, taps reach the scene through what lets gestures through.
  engine::Vector2 open_part{0, 0};
  bool reaches_everywhere = false;  // also through all that the interface has
  bool drags_are_no_taps = false;
  bool ignores_all = false;

  void Begin();
  void End();  // also what is under way
  /// From now on that part of the interface lets gestures through, in all scenes. Does nothing before Begin.
  void LetThrough(const std::string& part) const;
  bool IsDragging() const { return is_dragging_; }

 private:
  void Tap(const engine::TapGesture& tap);
  void Drag(const engine::TouchPad& pad);
  bool IsOpen(const engine::Gesture& gesture) const;

  std::shared_ptr<engine::TapGesture> tap_;
  std::shared_ptr<engine::TouchPad> pad_;
  std::optional<engine::Vector2> began_at_;
  bool is_dragging_ = false;
};

/// What the main camera sees at a place on the screen, nearest first.
SceneTouch::Hits ThingsAt(engine::Vector2 pixel);

}  // namespace pelm
