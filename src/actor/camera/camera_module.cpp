#include "actor/camera/camera_module.h"

#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "framework/game_modules.h"

namespace pelm {

using engine::Camera;

CameraModule& CameraModule::Instance() { return Module<CameraModule>(); }

Camera* CameraModule::GetCamera() {
  RefreshCamera();
  return camera_.Get();
}

void CameraModule::SaveFov() {
  if (Camera* camera = GetCamera()) saved_fov_ = camera->field_of_view;
}

bool CameraModule::RefreshCamera() {
  if (camera_ == Camera::Main()) return false;
  camera_ = Camera::Main();
  if (camera_) {
    gravity_.OnCameraChange(*camera_);
    change_handler_.OnCameraChange(camera_.Get());
  }
  OnStart();
  return true;
}

void CameraModule::OnStart() {
  const Camera* main = Camera::Main();
  if (!main) return;
  Fov = main->field_of_view;
  rotation_ = main->object().LocalRotation();
  if (const engine::SceneObject* parent = main->object().Parent()) parent_position_ = parent->LocalPosition();
  ParentPosOffset = engine::kZero;
  FovOffset = 0;
}

void CameraModule::OnLateUpdate() {
  if (RefreshCamera() || !camera_) return;  // a new camera is left as it is for a frame
  if (engine::SceneObject* parent = camera_->object().Parent()) {
    parent->SetLocalPosition(parent_position_ + ParentPosOffset);
  }
  gravity_.OnLateUpdate();
  if (gravity_.IsActive()) camera_->object().SetLocalRotation(rotation_ * gravity_.GetGravityRotate());
  camera_->field_of_view = Fov + FovOffset;
}

}  // namespace pelm
