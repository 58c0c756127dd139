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

/// Moves the main camera. All other code sets the pose here, which takes effect once a frame.
///
/// The camera has a parent object, and both can be moved. Their poses are kept relative to their own parents, so the
/// camera moves along with those. A new main camera begins with the pose that it has in its scene.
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
  /// The whole pose, for code that borrows the camera and puts it back.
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

  // ---- Animations that take over the camera.
  bool Enable = true;  // false: other code moves it, and only its parent follows the pose above
  /// There is one animation at a time. The former one's `on_end` is called first, and puts the camera back.
  void StartCameraAnim(int owner, std::function<void()> on_end);
  void StopCameraAnim(int owner);  // ignored if another animation has the camera by now

  void ActiveCamera(bool active);  // whether it shows anything
  void CreateBlackCamera();
  void ShowBlackCamera(bool show);  // it draws figures and effects over everything else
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
