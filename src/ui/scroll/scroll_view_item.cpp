#include "ui/scroll/scroll_view_item.h"

#include "engine/object/scene_object.h"
#include "engine/render/renderer.h"
#include "engine/tween/tween.h"

namespace pelm {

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
  return {page.Position(), page.Rotation(),
          material ? engine::ValueOf(material->values->colors, kColor) : engine::Color()};
}

void ScrollViewItem::SetPose(const Pose& pose) {
  object().SetPosition(pose.position);
  object().SetRotation(pose.rotation);
  if (const auto material = MaterialOf(object())) material->values.Edit().colors[kColor] = pose.color;
}

void ScrollViewItem::StartMove(SlideType direction) {
  if (is_moving_) return;
  if (direction == SlideType::Right) move_target_ = right;
  if (direction == SlideType::Left) move_target_ = left;
  if (!move_target_) return;
  const Pose goal = PoseOf(*move_target_);
  is_moving_ = true;
  MoveTo(object(), goal.position, kMoveTime).Unscaled().Then([self = engine::Ref(this)] {
    if (self) self->is_moving_ = false;
  });
  engine::TurnTo(object(), goal.rotation, kMoveTime).Unscaled();
  if (const auto material = MaterialOf(object())) ColorTo(*material, kColor, goal.color, kMoveTime).Unscaled();
}

void Describe(engine::TypeOf<SlideType>& type) { type.ForScripts().AllConstants(); }

}  // namespace pelm
