/*
 * Moves a page of the ring into the pose of its neighbour, colour included. StartMove takes down
 * both poses and starts a tween that blends them through SetPose; Arrive cuts it short and sets
 * the goal at once.
 */
#include "ui/scroll/scroll_view_item.h"

#include "engine/object/scene_object.h"
#include "engine/render/renderer.h"

namespace pelm {

using engine::Lerp;
using engine::SceneObject;

static constexpr const char* kColor = "_Color";
static constexpr float kMoveTime = 0.3f;

/// Pages with the same material have the same colour.
static std::shared_ptr<engine::Material> MaterialOf(const SceneObject& page) {
  const auto* renderer = page.Get<engine::Renderer>();
  return renderer ? renderer->SharedMaterial() : nullptr;
}

ScrollViewItem::Pose ScrollViewItem::PoseOf(const SceneObject& page) {
  const auto material = MaterialOf(page);
  // A page without a material has the default colour, and SetPose then writes none.
  return {page.Position(), page.Rotation(),
          material ? engine::ValueOf(material->values->colors, kColor) : engine::Color()};
}

void ScrollViewItem::SetPose(const Pose& pose) {
  object().SetPosition(pose.position);
  object().SetRotation(pose.rotation);
  if (const auto material = MaterialOf(object())) material->values.Edit().colors[kColor] = pose.color;
}

void ScrollViewItem::StartMove(SlideType direction) {
  if (!move_.IsDone()) return;
  if (direction == SlideType::Right) move_target_ = right;
  if (direction == SlideType::Left) move_target_ = left;
  if (!move_target_) return;
  // The goal is copied at the start because the neighbour moves away too; following it live would
  // miss the place it had. It is a member so that Arrive can still reach it.
  goal_ = PoseOf(*move_target_);
  move_ = engine::The<engine::Tweens>().Start(*this, kMoveTime, [this, from = PoseOf(object())](float part) {
    SetPose({Lerp(from.position, goal_.position, part), engine::Slerp(from.rotation, goal_.rotation, part),
             Lerp(from.color, goal_.color, part)});
  });
  move_.Unscaled();
}

void ScrollViewItem::Arrive() {
  if (move_.IsDone()) return;
  move_.Stop();
  SetPose(goal_);
}

void Describe(engine::TypeOf<SlideType>& type) { type.ForScripts().AllConstants(); }

}  // namespace pelm
