#pragma once

#include <vector>

#include "engine/math/math.h"
#include "engine/type/ref.h"

namespace engine {
class Camera;
class SceneObject;
}

namespace pelm {

class HeadLookCamera;
class HeadLookCameraConfigObj;

/// What the isle's camera looks at: fingers push that about, but not beyond the isle.
class IsleView {
 public:
  void Begin(engine::SceneObject& object);   // with the follow camera and its view
  void Follow(engine::SceneObject& target);  // forgets where it was pushed

  /// x and z of points in turn. Until they are known nothing can be pushed.
  void SetBound(const std::vector<float>& points);
  /// Takes pixels, and returns how far the view has gone, in metres.
  engine::Vector3 Push(engine::Vector2 pixels);

  static engine::Camera* CurCamera();
  static bool IsInFrustum(engine::Vector3 point);  // or behind the camera in the same direction

  float DragSpeed = 0.008f;  // metres for a pixel

 private:
  engine::Ref<HeadLookCamera> camera_;
  engine::Ref<HeadLookCameraConfigObj> look_;
  engine::Vector3 first_offset_{0, 1, 0};
  engine::Vector3 min_{0, 0, 0}, max_{0, 0, 0};  // along the camera's axes
};

}  // namespace pelm
