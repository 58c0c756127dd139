#pragma once

#include "engine/math/math.h"
#include "engine/object/component.h"

namespace engine {
class Camera;
}

namespace pelm {

/// On a camera: how it leans when the phone is tilted.
class GravityCameraCfg : public engine::Component {
 public:
  float XSpeed = 5, YSpeed = 7.5f;  // degrees for a sudden change by 1 g: up and down, and to the sides
  float SmoothRotateSpeed = 5;      // how fast it leans and settles; 5 takes about a fifth of a second

  static void Describe(engine::TypeOf<GravityCameraCfg>& type);
};

/// Leans the view while the phone is being tilted, and lets it settle once the phone is held still.
class GravityCameraController {
 public:
  void OnCameraChange(const engine::Camera& camera);
  void OnLateUpdate();

  bool IsActive() const { return static_cast<bool>(config_); }  // the camera wants to lean
  engine::Quaternion GetGravityRotate() const { return config_ ? rotation_ : engine::kNoRotation; }

 private:
  engine::Ref<GravityCameraCfg> config_;
  engine::Quaternion rotation_ = engine::kNoRotation;
  engine::Vector3 smooth_acceleration_{0, 0, 0};
};

}  // namespace pelm
