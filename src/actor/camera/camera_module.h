#pragma once

#include "actor/camera/camera_change_handler.h"
#include "actor/camera/gravity_camera_controller.h"
#include "engine/math/math.h"
#include "engine/object/ref.h"
#include "framework/game_module.h"

namespace engine {
class Camera;
}

namespace pelm {

/// The one who moves the main camera. Others say here what they want of it; once a frame it takes effect.
class CameraModule : public GameModule {
 public:
  static CameraModule& Instance();  // throws before there is a game manager

  engine::Camera* GetCamera();  // none while the scene has no main camera

  float Fov = 0;        // the field of view in degrees
  float FovOffset = 0;  // is added to it
  void SaveFov();       // that of the camera as it is now
  float LoadFov() const { return saved_fov_; }

  engine::Vector3 ParentPosOffset{0, 0, 0};  // is added to the place of the camera's parent

  void ResetModule() {}

  void OnStart() override;
  void OnLateUpdate() override;

 private:
  bool RefreshCamera();  // whether there is another main camera now

  engine::Ref<engine::Camera> camera_;
  engine::Vector3 parent_position_{0, 0, 0};
  engine::Quaternion rotation_ = engine::kNoRotation;  // of the camera, before it leans
  float saved_fov_ = 0;
  GravityCameraController gravity_;
  CameraChangeHandler change_handler_;
};

}  // namespace pelm
