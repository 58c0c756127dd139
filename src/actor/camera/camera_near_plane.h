#pragma once

#include <optional>

#include "engine/math/math.h"

namespace engine {
class Camera;
}

namespace pelm {

/// The plane where a camera begins to see. Points in front of it can be pushed onto it.
class CameraNearPlane {
 public:
  CameraNearPlane() = default;
  explicit CameraNearPlane(const engine::Camera& camera) { SetCamera(camera); }
  void SetCamera(const engine::Camera& camera);  // as it stands now

  engine::Vector3 Center{0, 0, 0}, Forward{0, 0, 1};
  bool IsSeen(engine::Vector3 point) const { return glm::dot(point - Center, Forward) > 0; }
  /// Straight ahead, in the camera's direction. Empty if the point lies beyond the plane already.
  std::optional<engine::Vector3> ProjectPoint(engine::Vector3 point) const;
};

}  // namespace pelm
