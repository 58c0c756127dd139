#pragma once

#include <cstdint>
#include <functional>

#include "actor/camera/camera_change_handler.h"
#include "actor/camera/gravity_camera_controller.h"
#include "engine/math/math.h"
#include "engine/type/ref.h"
#include "framework/game_module.h"

namespace engine {
class Camera;
}

namespace pelm {

class SubCamera;

/// The one who moves the main camera. Others say here what they want of it; once a frame it takes effect.
///
/// The camera hangs on a parent, and both can be moved. The pose is kept within their own parents, so that the camera
/// comes along with them. A new main camera begins with the pose that it has in its scene.
class CameraModule : public GameModule {
 public:
  static CameraModule* Find();      // null before there is a game manager
  static CameraModule& Instance();  // throws then

  engine::Camera* GetCamera();  // null while the scene has no main camera

  // ---- The pose, in the world.
  engine::Vector3 Pos();
  void SetPos(engine::Vector3 position);
  engine::Quaternion Rot();
  void SetRot(engine::Quaternion rotation);
  engine::Quaternion GetFinalRot() const;  // within its parent, with all that is added to it

  engine::Vector3 ParentPos();  // zero, and not to be set, if the camera has no parent
  void SetParentPos(engine::Vector3 position);
  engine::Quaternion ParentRot();
  void SetParentRot(engine::Quaternion rotation);  // within the parent's own parent
  engine::Vector3 ParentScale();
  void SetParentScale(engine::Vector3 scale);  // takes effect at once

  struct Pose {
    engine::Vector3 position{0, 0, 0};
    engine::Quaternion rotation = engine::kNoRotation;
  };
  /// All of that, for who takes the camera and brings it back.
  struct Stand {
    Pose camera, parent;
    engine::Vector3 parent_scale;
  };
  Stand GetStand();
  void SetStand(const Stand& stand);

  // ---- The view.
  float Fov = 0;   // the field of view in degrees
  void SaveFov();  // keeps the field of view that the camera has now
  float LoadFov() const { return saved_fov_; }

  // ---- What is added for a while, as by a shake.
  engine::Vector3 ParentPosOffset{0, 0, 0};  // within the parent's own parent
  engine::Quaternion RotOffset = engine::kNoRotation;
  float FovOffset = 0;

  // ---- Who has the camera.
  bool Enable = true;  // otherwise others move it, and only its parent follows what stands here
  /// One animation at a time. Whoever had the camera before is told to bring it back first.
  void StartCameraAnim(int owner, std::function<void()> on_end);
  void StopCameraAnim(int owner);  // nothing if somebody else has it by now

  void ActiveCamera(bool active);  // whether it shows anything
  void CreateBlackCamera();
  void ShowBlackCamera(bool show);  // in front of which only figures and effects are seen
  void ResetModule() { hidden_layers_ = 0; }

  void OnStart() override;
  void OnLateUpdate() override;

  static void Describe(engine::TypeOf<CameraModule>& type);

 private:
  bool RefreshCamera();  // whether there is another main camera now
  engine::SceneObject* Parent();
  engine::SceneObject* Root();  // the parent's own parent

  engine::Ref<engine::Camera> camera_;
  Pose pose_, parent_;
  float saved_fov_ = 0;
  uint32_t hidden_layers_ = 0;  // which it would show
  engine::Ref<SubCamera> black_camera_;
  int animation_owner_ = 0;
  std::function<void()> end_animation_;
  GravityCameraController gravity_;
  CameraChangeHandler change_handler_;
};

}  // namespace pelm
