/*
 * Flies an object between two others, asking for both ends anew at each step so that it can follow
 * them while they move.
 */
#include "ui/tween/flight_tweens.h"

#include "engine/render/camera.h"
#include "script/panels/panel_manager.h"

namespace pelm {

using engine::Vector3;

void FlightTween::ApplyFactor(float factor, bool /*is_finished*/) {
  if (!from || !to) return;  // it stays where it is
  const Vector3 start = Start();
  SetPosition(start + (End() - start) * factor);
}

Vector3 OverItsHead(const engine::SceneObject& object) {
  // One unit above the object's position counts as its head. It goes through the main camera to a
  // pixel, and from there through the interface's camera back to a place. Without the latter the
  // pixel itself is the result.
  const Vector3 head = object.Position() + engine::kUp;
  const engine::Camera *eye = engine::Camera::Main(), *interface = PanelManager::UICamera();
  if (!eye) return head;
  const Vector3 pixel = eye->WorldToScreen(head);
  return interface ? interface->ScreenToWorld(pixel) : pixel;
}

}  // namespace pelm
