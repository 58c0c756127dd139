#pragma once

#include "engine/math/math.h"
#include "framework/timers/timer.h"

namespace engine {
class SceneObject;
}

namespace pelm {

/// Where to, and how.
struct LinearMove {
  float moveTime;                           // seconds until it is there
  engine::Ref<engine::SceneObject> mover;   // what moves
  engine::Ref<engine::SceneObject> anchor;  // from which the goal is measured; null: from the world's origin
  engine::Vector3 offset{0, 0, 0};
  float power = 0;  // above 1 it starts slowly, below 1 fast; 0 is an even pace
  bool lookAtTarget = false;
  bool followAnchor = false;  // also when that moves on
  bool localOffset = false;   // the offset turns with the anchor
};

/// Moves an object in a straight line.
class LinearMoveTimer : public Timer {
 public:
  LinearMoveTimer(float triggerTime, float holdTime, LinearMove move);

 private:
  void OnInit() override;
  void OnStep(float stepTime) override;
  void UpdateTargetPosition();
  float Part(float stepTime) const;  // of the way that is left

  LinearMove move_;
  float elapsed_ = 0;  // before the present step
  engine::Vector3 target_{0, 0, 0};
};

}  // namespace pelm
