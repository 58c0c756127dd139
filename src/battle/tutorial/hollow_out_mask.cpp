/*
 * Fills its area with one colour except for a rectangle over a target, and decides which touches
 * it takes. LateUpdate measures the target in the mask's own coordinates and keeps the result in
 * hole_, from which Build makes the quads. IsHit asks the target itself instead of hole_.
 */
#include "battle/tutorial/hollow_out_mask.h"

#include "engine/object/scene_object.h"

namespace pelm {

using engine::Rect;

void HollowOutMask::LateUpdate() {
  const Rect hole = target_ ? engine::Area::Bounds(target_->object(), object()) : Rect{};
  Change(hole_, hole);
}

void HollowOutMask::Build(std::vector<engine::Shape>& shapes) {
  const Rect all = area().GetRect();
  // Keeps the hole within the area, so no quad gets a negative width or height. In an area from 0
  // to 100, a hole from 80 to 120 ends at 100, and the right quad has no width.
  const auto x = [&](float at) { return std::clamp(at, all.x, all.Right()); };
  const auto y = [&](float at) { return std::clamp(at, all.y, all.Top()); };
  const float left = x(hole_.x), right = x(hole_.Right()), bottom = y(hole_.y), top = y(hole_.Top());
  engine::Shape& shape = shapes.emplace_back();
  // The left and right quads take the full height, the other two only the gap between them. None
  // overlap, which would show as darker strips in a translucent colour.
  shape.AddQuad({all.x, all.y, left - all.x, all.height}, GetColor());
  shape.AddQuad({right, all.y, all.Right() - right, all.height}, GetColor());
  shape.AddQuad({left, all.y, right - left, bottom - all.y}, GetColor());
  shape.AddQuad({left, top, right - left, all.Top() - top}, GetColor());
}

bool HollowOutMask::IsHit(engine::Vector2 pixel, const engine::Camera* camera) const {
  return !IsHollowEvent || !target_ || !target_->Contains(pixel, camera);
}

void HollowOutMask::Describe(engine::TypeOf<HollowOutMask>& type) {
  type.Base<engine::Graphic>()
      .ForScripts("Engine.UI")
      .Field<&HollowOutMask::IsHollowEvent>()
      .Method<&HollowOutMask::SetTarget>();
}

}  // namespace pelm
