/*
 * Takes a camera's near plane as a centre and a direction, and moves points that lie before it
 * onto it along that direction.
 */
#include "actor/camera/camera_near_plane.h"

#include "engine/object/scene_object.h"
#include "engine/render/camera.h"

namespace pelm {

void CameraNearPlane::SetCamera(const engine::Camera& camera) {
  Forward = camera.object().Forward();
  Center = camera.object().Position() + Forward * camera.near_plane;
}

std::optional<engine::Vector3> CameraNearPlane::ProjectPoint(engine::Vector3 point) const {
  // With the centre at z = 0.3 and looking along +z, a point at z = 0.1 is 0.2 short and moves to
  // 0.3.
  const float distance = glm::dot(Center - point, Forward);
  if (distance <= 0) return {};
  return point + Forward * distance;
}

}  // namespace pelm
