/*
 * Projects a point beside the target onto the screen, and from there onto the panel that holds the
 * bar.
 */
#include "battle/hud/hp_bar_follow.h"

#include "engine/render/camera.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"

namespace pelm {

void HPBarFollow::LateUpdate() {
  const engine::Camera* camera = engine::Camera::Main();
  auto* canvas = object().GetAbove<engine::Canvas>();
  const engine::Area* area = engine::Area::Of(object());
  // The point is sought on the outer area, so a bar without one stays where it is, as does one
  // whose WorldPoint gives nothing.
  if (!target || !camera || !canvas || !area || !area->Outer()) return;
  const engine::Vector3 pixel = camera->WorldToScreen(target->Position() + offset);
  if (auto place = area->Outer()->WorldPoint({pixel.x, pixel.y}, canvas->Outermost().Eye())) object().SetPosition(*place);
}

void HPBarFollow::Describe(engine::TypeOf<HPBarFollow>& type) {
  type.ForScripts().Field<&HPBarFollow::target>().Field<&HPBarFollow::offset>();
}

}  // namespace pelm
