/*
 * Keeps a wanted pose and field of view for the main camera and its parent, and writes them to the
 * scene objects in OnLateUpdate. Setters mostly change only the stored values, so the objects lag
 * behind until then. Most accessors go through RefreshCamera, which notices that the scene has
 * another main camera and replaces the stored pose with that camera's own. Values set before such
 * a change are lost, so code that stores a pose has to refresh first.
 */
#include "actor/camera/camera_module.h"

#include "actor/camera/reset_camera_transform.h"
#include "actor/camera/sub_camera.h"
#include "config/log/debug_log.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "framework/game_modules.h"
#include "render/audio_manager.h"

namespace pelm {

using engine::Camera;
using engine::Quaternion;
using engine::SceneObject;
using engine::Vector3;

CameraModule* CameraModule::Find() { return engine::The<GameModules>().Get<CameraModule>(); }
CameraModule& CameraModule::Instance() { return Module<CameraModule>(); }

// ---- Which camera it is.

Camera* CameraModule::GetCamera() {
  RefreshCamera();
  return camera_.Get();
}

bool CameraModule::RefreshCamera() {
  if (camera_ == Camera::Main()) return false;
  if (camera_) {
    // The former camera gets its saved transform and its layers back while camera_ still points to
    // it, as ActiveCamera works on camera_.
    if (auto* original = camera_->object().Get<ResetCameraTransform>()) original->Reset();
    ActiveCamera(true);
  } else {
    // The former camera is gone, and its layers must not be given to the next one.
    hidden_layers_ = 0;
  }
  camera_ = Camera::Main();
  if (camera_) {
    gravity_.OnCameraChange(*camera_);
    change_handler_.OnCameraChange(camera_.Get());
  }
  // Comes after the change handler, so that Fov takes over the widened view. Otherwise
  // OnLateUpdate would write the narrower one back.
  OnStart();
  return true;
}

void CameraModule::OnStart() {
  const Camera* main = Camera::Main();
  if (!main) return;
  const SceneObject& object = main->object();
  if (auto* original = object.Get<ResetCameraTransform>()) original->Save();
  Fov = main->field_of_view;
  pose_ = {object.LocalPosition(), object.LocalRotation()};
  if (const SceneObject* parent = object.Parent()) parent_ = {parent->LocalPosition(), parent->LocalRotation()};
  ParentPosOffset = engine::kZero;
  RotOffset = engine::kNoRotation;
  FovOffset = 0;
}

SceneObject* CameraModule::Parent() {
  const Camera* camera = GetCamera();
  return camera ? camera->object().Parent() : nullptr;
}

SceneObject* CameraModule::Root() {
  const SceneObject* parent = Parent();
  return parent ? parent->Parent() : nullptr;
}

// ---- The pose.

Vector3 CameraModule::Pos() {
  const SceneObject* parent = Parent();
  // Uses the stored position, so a SetPos can be read back before it takes effect. The parent
  // counts as it stands in the scene now, without a ParentPos set since the last update. With an
  // unturned, unscaled parent at x = 10, SetPos to x = 12 stores 2.
  return parent ? parent->ToWorld(pose_.position) : pose_.position;
}

void CameraModule::SetPos(Vector3 position) {
  const SceneObject* parent = Parent();
  pose_.position = parent ? parent->ToLocal(position) : position;
}

Quaternion CameraModule::Rot() {
  const SceneObject* parent = Parent();
  return parent ? parent->Rotation() * pose_.rotation : pose_.rotation;
}

void CameraModule::SetRot(Quaternion rotation) {
  const SceneObject* parent = Parent();
  pose_.rotation = parent ? glm::inverse(parent->Rotation()) * rotation : rotation;
}

// The product applies from right to left: first gravity, then the added offset, then the stored
// rotation, all within the parent. It doesn't look for a new camera.
Quaternion CameraModule::GetFinalRot() const { return pose_.rotation * RotOffset * gravity_.GetGravityRotate(); }

Vector3 CameraModule::ParentPos() {
  if (!Parent()) return engine::kZero;
  const SceneObject* root = Root();
  return root ? root->ToWorld(parent_.position) : parent_.position;
}

void CameraModule::SetParentPos(Vector3 position) {
  if (!Parent()) return;
  const SceneObject* root = Root();
  parent_.position = root ? root->ToLocal(position) : position;
}

Quaternion CameraModule::ParentRot() { return Parent() ? parent_.rotation : engine::kNoRotation; }

void CameraModule::SetParentRot(Quaternion rotation) {
  // Has to come first: if a later call found the new camera, OnStart would overwrite the rotation
  // set here.
  RefreshCamera();
  parent_.rotation = rotation;
}

Vector3 CameraModule::ParentScale() {
  const SceneObject* parent = Parent();
  return parent ? parent->LocalScale() : engine::kOne;
}

void CameraModule::SetParentScale(Vector3 scale) {
  if (SceneObject* parent = Parent()) parent->SetLocalScale(scale);
}

CameraModule::Stand CameraModule::GetStand() {
  const Vector3 scale = ParentScale();  // this also looks for a new camera
  return {pose_, parent_, scale};
}

void CameraModule::SetStand(const Stand& stand) {
  // The scale goes first because setting it may find a new camera, which resets both poses. The
  // assignments below then still win.
  SetParentScale(stand.parent_scale);
  pose_ = stand.camera;
  parent_ = stand.parent;
}

void CameraModule::OnLateUpdate() {
  if (!Camera::Main() || RefreshCamera()) return;  // a new camera is left as it is for a frame
  SceneObject& object = camera_->object();
  if (SceneObject* parent = object.Parent()) {
    // Offsets are added only while writing and never stored in the pose, so they don't pile up
    // from frame to frame and vanish once set to zero.
    parent->SetLocalPosition(parent_.position + ParentPosOffset);
    parent->SetLocalRotation(parent_.rotation);
  }
  // Before GetFinalRot, which reads the gravity rotation.
  gravity_.OnLateUpdate();
  if (!Enable) return;
  object.SetLocalPosition(pose_.position);
  object.SetLocalRotation(GetFinalRot());
  camera_->field_of_view = Fov + FovOffset;
  AudioManager::SetAudioListenerPosCameraModule(object.Position());
}

void CameraModule::SaveFov() {
  // This is what the camera had at the last write, FovOffset included, and not the Fov that may
  // have been set since.
  if (const Camera* camera = GetCamera()) saved_fov_ = camera->field_of_view;
}

// ---- Animations that take over the camera.

void CameraModule::StartCameraAnim(int owner, std::function<void()> on_end) {
  // Passing the current owner makes this match in any case, so the former callback has run before
  // the new animation is stored.
  StopCameraAnim(animation_owner_);
  animation_owner_ = owner;
  end_animation_ = std::move(on_end);
}

void CameraModule::StopCameraAnim(int owner) {
  // If 8 has started after 7, a late stop from 7 ends here and leaves 8 running.
  if (owner != animation_owner_) return;
  animation_owner_ = 0;  // first, since the callback may call this again
  if (const auto end = std::exchange(end_animation_, {})) end();
}

// Hiding swaps the culling mask with zero and keeps it in hidden_layers_, so a value other than
// zero there means hidden. Showing a visible camera does nothing; hiding a hidden one is logged
// and keeps the first mask, which would otherwise be replaced by zero.
void CameraModule::ActiveCamera(bool active) {
  if (!camera_) return;
  if (active) {
    if (hidden_layers_) camera_->culling_mask = std::exchange(hidden_layers_, 0);
  } else if (hidden_layers_) {
    DebugLog::LogErrorFormat("[ActiveCamera]MaskCache not zero");
  } else {
    hidden_layers_ = std::exchange(camera_->culling_mask, 0);
  }
}

void CameraModule::CreateBlackCamera() {
  RefreshCamera();
  if (!black_camera_) black_camera_ = SubCamera::CreateSubCamera("BattleCamera/CameraNode/Camera/BlackCamera");
}

void CameraModule::ShowBlackCamera(bool show) {
  if (black_camera_) black_camera_->ShowSubCamera(show);
}

// ---- Scripts.

/// Reading a pose looks for a new main camera first.
template <auto getter>
static auto Read(const CameraModule& module) {
  // The getters aren't const, as they may take over a new camera. The cast is defined as long as
  // the module itself wasn't created const.
  return (const_cast<CameraModule&>(module).*getter)();
}

void CameraModule::Describe(engine::TypeOf<CameraModule>& type) {
  using Self = CameraModule;
  type.Base<GameModule>()
      .ForScripts()
      .Computed("Pos", Read<&Self::Pos>, &Self::SetPos)
      .Computed("Rot", Read<&Self::Rot>, &Self::SetRot)
      .Computed("ParentPos", Read<&Self::ParentPos>, &Self::SetParentPos)
      .Computed("ParentRot", Read<&Self::ParentRot>, &Self::SetParentRot)
      .Computed("ParentScale", Read<&Self::ParentScale>, &Self::SetParentScale)
      .Field<&Self::ParentPosOffset>()
      .Field<&Self::RotOffset>()
      .Field<&Self::Fov>()
      .Field<&Self::FovOffset>()
      .Field<&Self::Enable>()
      .Method<&Self::GetCamera>()
      .Method<&Self::GetFinalRot>()
      .Method<&Self::ActiveCamera>()
      .Method<&Self::SaveFov>()
      .Method<&Self::LoadFov>()
      .Method<&Self::CreateBlackCamera>()
      .Method<&Self::ShowBlackCamera>()
      .Method<&Self::OnStart>()
      .Method<&Self::OnLateUpdate>();
}

}  // namespace pelm
