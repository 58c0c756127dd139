/*
 * Moves an object by a share of the way that is left in each step. The goal is set once in OnInit,
 * or anew in each step if it follows the anchor; Part works out the share from the time.
 */
#include "framework/timers/linear_move_timer.h"

#include <cmath>

#include "engine/object/scene_object.h"

namespace pelm {

constexpr float kNothing = 0.0001f;

LinearMoveTimer::LinearMoveTimer(float triggerTime, float holdTime, LinearMove move)
    : Timer(triggerTime, holdTime), move_(std::move(move)) {
  if (!move_.localOffset || !move_.anchor) return;
  const engine::Vector3 scale = move_.anchor->Scale();  // which is applied again, so that the offset keeps its length
  for (int axis = 0; axis < 3; ++axis) {
    // With a scale of 2 an offset of 4 is kept as 2, which ToWorld doubles again. An axis of scale
    // 0 can't be divided and stays as it is.
    if (scale[axis] != 0) move_.offset[axis] /= scale[axis];
  }
}

void LinearMoveTimer::OnInit() {
  if (!move_.followAnchor) UpdateTargetPosition();
}

void LinearMoveTimer::UpdateTargetPosition() {
  if (!move_.anchor)
    target_ = move_.offset;
  else if (move_.localOffset)
    target_ = move_.anchor->ToWorld(move_.offset);
  else
    target_ = move_.anchor->Position() + move_.offset;
}

void LinearMoveTimer::OnStep(float stepTime) {
  if (move_.followAnchor) UpdateTargetPosition();
  if (move_.mover) {
    if (move_.lookAtTarget) move_.mover->LookAt(target_);
    const float part = Part(stepTime);
    move_.mover->SetPosition(part < 1 ? engine::Lerp(move_.mover->Position(), target_, part) : target_);
  }
  elapsed_ += stepTime;
}

float LinearMoveTimer::Part(float stepTime) const {
  const float all = move_.moveTime, left = all - elapsed_ + stepTime;
  // Stands before the test for the first step, so that a move time of 0 jumps to the goal at once.
  if (all <= elapsed_) return 1;
  if (elapsed_ <= kNothing || left <= kNothing) return 0;
  float now = elapsed_, before = elapsed_ - stepTime;
  if (move_.power != 0) {
    now = std::pow(now / all, move_.power) * all;
    before /= all;
    if (before > kNothing) before = std::pow(before, move_.power) * all;
  }
  // At an even pace, with a move time of 1, 0.5 elapsed and a step of 0.1, left is 0.6 and the
  // share 0.1 / 0.6, a sixth.
  return (now - before) / left;
}

}  // namespace pelm
