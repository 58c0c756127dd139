/*
 * Steers the camera of a side-view level, which is either the sub camera or the one of the camera
 * module, through the same few calls. Begin chooses between them and lists the cameras in use for
 * the screen switch. Place then sets the start and measures how far the player is from the camera,
 * and Follow keeps that distance from there on. Getting, reading, moving and turning each ask for
 * the sub camera first and for the module second; with neither, they do nothing or give null or
 * zero, so Begin or UseSubCamera has to come before Place.
 */
#include "scene/adventure/level_camera.h"

#include <algorithm>

#include "actor/camera/camera_module.h"
#include "actor/camera/sub_camera.h"
#include "engine/object/layers.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "framework/game_modules.h"
#include "script/transitions/ui_switch_screen_update.h"
#include "script/ui/ui_manager.h"

namespace pelm {

using engine::Camera;
using engine::The;
using engine::Vector2;
using engine::Vector3;

// ---- Which camera it is.

void LevelCamera::Begin() {
  UseSubCamera(uses_sub_camera_);
  TellScreenSwitch();
}

void LevelCamera::AddLayer(const std::string& name) {
  // A name given twice is kept once. The module's camera takes the layers over a single time, so
  // they have to be added before UseSubCamera(false) first finds a module.
  if (std::ranges::find(layers_, name) == layers_.end()) layers_.push_back(name);
}

void LevelCamera::UseSubCamera(bool use) {
  uses_sub_camera_ = use;
  if (use) {
    // The sub camera is made once and reused, so main_camera_start keeps the place the main camera
    // had at that moment.
    if (!sub_camera_) {
      sub_camera_ = SubCamera::CreateSubCamera("PlayerCamera", layers_);
      sub_camera_->SetSubCameraClearFlags(Camera::Clear::Depth);
      if (const Camera* main = sub_camera_->LastMainCamera()) main_camera_start = main->object().Position();
    }
    if (!layers_.empty()) sub_camera_->SetLayers(layers_);
    sub_camera_->ShowSubCamera(true);
    return;
  }
  auto* module = CameraModule::Find();
  if (has_module_ || !module) return;
  has_module_ = true;
  Camera* camera = module->GetCamera();
  for (const std::string& layer : layers_) {
    const auto number = The<engine::Layers>().Find(layer);
    // Adds to what the camera draws already: layer number 9 sets the bit 1u << 9 = 512 and leaves
    // the others.
    if (camera && number) camera->culling_mask |= 1u << *number;
  }
}

Camera* LevelCamera::Get() const {
  if (uses_sub_camera_ && sub_camera_) return sub_camera_->Sub_Camera();
  return has_module_ ? Module<CameraModule>().GetCamera() : nullptr;
}

void LevelCamera::TellScreenSwitch() const {
  auto& screen = UI_SwitchScreen_Update::Instance();
  screen.ClearCamera();
  Camera* main = uses_sub_camera_ && sub_camera_ ? sub_camera_->LastMainCamera() : nullptr;
  for (Camera* camera : {UIManager::UICamera(), Get(), main}) {
    if (camera) screen.AddCamera(*camera);
  }
}

// ---- Where it is. Scripts read in the same call what they have set.

Vector3 LevelCamera::Position() const {
  if (uses_sub_camera_ && sub_camera_) {
    const Camera* main = sub_camera_->LastMainCamera();
    return main ? main->object().Position() : engine::kZero;
  }
  return has_module_ ? Module<CameraModule>().Pos() : engine::kZero;
}

void LevelCamera::Move(Vector3 position) {
  if (uses_sub_camera_ && sub_camera_) return sub_camera_->SetMainCameraPos(position);
  if (!has_module_) return;
  // Position reads the module, others may look at the object, so both get the new place at once.
  Module<CameraModule>().SetPos(position);
  if (Camera* camera = Get()) camera->object().SetPosition(position);
}

void LevelCamera::Turn(Vector3 euler) {
  if (uses_sub_camera_ && sub_camera_) return sub_camera_->SetMainCameraRot(euler);
  if (!has_module_) return;
  Module<CameraModule>().SetRot(engine::FromEuler(euler));
  if (Camera* camera = Get()) camera->object().SetRotation(Module<CameraModule>().Rot());
}

void LevelCamera::Place(Vector3 start) {
  // A start of {0, 0, 0} with the default offset puts the camera at {2, 5.1, -17.88}.
  origin = start - offset;
  Move(origin);
  Turn(angles);
  // Measured after the move from where the camera really is, since Follow subtracts it; without a
  // camera Position is zero and this becomes start itself.
  player_offset = start - Position();
}

void LevelCamera::Follow(Vector3 player) {
  if (!follows) return;
  const Vector3 place = player - player_offset;
  // Depth stays that of origin, so a player who steps towards or away from the camera doesn't pull
  // it along.
  Move(Limit({place.x, place.y, origin.z}));
}

/// Whether something at the camera's height would be seen between the middle of the screen and that edge of it.
static bool IsSeen(const engine::SceneObject& end, Vector3 position, const Camera& camera, float edge) {
  const Vector2 size = The<engine::Screen>().Size();
  const Vector3 ahead = camera.ScreenRay(size / 2.0f).direction;
  const Vector3 side = camera.ScreenRay({edge * size.x, size.y / 2}).direction;
  const Vector3 up = camera.object().Up();
  Vector3 way = Vector3(end.Position().x, position.y, end.Position().z) - position;
  // Takes out the part along the camera's up axis, so that a camera tilted by 10 degrees still
  // compares angles to the side only.
  way -= up * glm::dot(way, up);
  const float length = glm::length(way);
  // The larger cosine is the smaller angle: with the edge 30 degrees off (0.87), an end 20 degrees
  // off (0.94) is seen. A length of zero has no direction and counts as not seen.
  return length > 0 && glm::dot(side, ahead) < glm::dot(way / length, ahead);  // a smaller angle
}

/// It stays where it was when the end came into view, until that is out of it again.
Vector3 LevelCamera::Limit(Vector3 position) {
  const Camera* camera = Camera::Main();
  // The test uses the place the player asks for, not the held one, so walking back lets the camera
  // go again.
  if (camera && left_end && IsSeen(*left_end, position, *camera, 0)) {
    if (!held_left_) held_left_ = position;
    return *held_left_;
  }
  if (camera && right_end && IsSeen(*right_end, position, *camera, 1)) {
    if (!held_right_) held_right_ = position;
    return *held_right_;
  }
  ForgetEnds();
  return position;
}

}  // namespace pelm
