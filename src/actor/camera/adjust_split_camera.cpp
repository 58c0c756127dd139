/*
 * Compares the shape that a camera was made for with that of the screen, then either widens the
 * field of view or narrows the viewport, once per component.
 */
#include "actor/camera/adjust_split_camera.h"

#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"

namespace pelm {

using engine::kDegrees;

void AdjustSplitCamera::OnCreate() {
  auto* camera = object().Get<engine::Camera>();
  // Without a camera the flag stays unset, since the test for one comes first.
  if (!camera || std::exchange(m_IsAdjusted, true)) return;
  const engine::Vector2 size = engine::The<engine::Screen>().Size();
  const float screen = std::max(size.x, size.y) / std::min(size.x, size.y);  // as if the phone was held sideways
  const float design = DefaultWidth / DefaultHeight, part = design / screen;
  if (part > 1) {
    // What is seen grows with the tangent of half the angle, not with the angle. On a 1024x768
    // screen `part` is about 1.334, which turns 60 degrees into about 75.
    const float half = std::tan(camera->field_of_view / 2 / kDegrees) * part;
    camera->field_of_view = 2 * kDegrees * std::atan(half);
    return;
  }
  engine::Rect& viewport = camera->viewport;
  viewport.width *= part;
  // Maps the old viewport into the centred strip. On a 2400x1080 screen `part` is about 0.8, so a
  // full viewport gets x 0.1 and width 0.8.
  viewport.x = (1 - part) / 2 + viewport.x * part;
}

void AdjustSplitCamera::Describe(engine::TypeOf<AdjustSplitCamera>& type) {
  type.Field<&AdjustSplitCamera::DefaultWidth>()
      .Field<&AdjustSplitCamera::DefaultHeight>()
      .Field<&AdjustSplitCamera::m_IsAdjusted>();
}

}  // namespace pelm
