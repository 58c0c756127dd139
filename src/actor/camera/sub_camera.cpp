/*
 * Sets up a second camera on top of the main one and moves layers between their culling masks.
 * CreateSubCamera finds or makes the object and runs Init, which leaves the camera hidden with an
 * empty mask. ShowSubCamera then takes the named layers out of the main camera's mask, or puts
 * them back.
 */
#include "actor/camera/sub_camera.h"

#include "actor/camera/camera_module.h"
#include "engine/object/layers.h"
#include "engine/object/scenes.h"
#include "framework/game_modules.h"

namespace pelm {

using engine::Camera;
using engine::SceneObject;
using engine::The;

SubCamera& SubCamera::CreateSubCamera(const std::string& name, const std::vector<std::string>& layers) {
  auto& scenes = The<engine::Scenes>();
  SceneObject* node = scenes.FindObject(name);
  if (!node) node = &scenes.Active().Create(name);
  auto& camera = node->GetOrAdd<SubCamera>();
  // An empty list keeps the names that the component already has.
  if (!layers.empty()) camera.m_LayerNames = layers;
  camera.Init();
  return camera;
}

void SubCamera::Init() {
  auto& camera = object().GetOrAdd<Camera>();
  camera_ = camera;
  if (const Camera* main = LastMainCamera()) {
    camera.CopyFrom(*main);
    // One above the main camera, so this one draws after it; as it clears nothing, the main
    // picture stays beneath.
    camera.depth = main->depth + 1;
    object().SetParent(&main->object());
    object().SetLocalPosition(engine::kZero);
    object().SetLocalRotation(engine::kNoRotation);
  }
  camera.hdr = camera.smooth_edges = false;
  camera.culling_mask = 0;
  camera.clear = Camera::Clear::Nothing;
  object().SetActive(false);
}

Camera* SubCamera::LastMainCamera() {
  // The lookup below runs again only when no camera is remembered.
  if (main_camera_) return main_camera_.Get();
  CameraModule* module = CameraModule::Find();
  main_camera_ = module ? module->GetCamera() : Camera::Main();
  return main_camera_.Get();
}

// A layer that isn't found gives -1, and -1 & 31 is 31, so it counts as bit 31. The & also keeps
// the shift within 32 bits.
static uint32_t MaskOf(const std::string& layer) { return 1u << (The<engine::Layers>().Find(layer).value_or(-1) & 31); }

void SubCamera::ShowSubCamera(bool show) {
  if (!camera_) return;
  object().SetActive(show);
  uint32_t layers = 0;
  for (const std::string& name : m_LayerNames) layers |= MaskOf(name);
  camera_->culling_mask = show ? layers : 0;
  Camera* main = Camera::Main();
  if (!main) return;
  if (show)
    main->culling_mask &= ~layers;
  else
    main->culling_mask |= layers;
}

void SubCamera::SetSubCameraClearFlags(Camera::Clear clear) {
  if (camera_) camera_->clear = clear;
}

void SubCamera::SetMainCameraPos(engine::Vector3 position) {
  CameraModule* module = CameraModule::Find();
  if (module) module->SetPos(position);
  // With a module that has no camera, only the module gets the position.
  if (Camera* camera = module ? module->GetCamera() : LastMainCamera()) camera->object().SetPosition(position);
}

void SubCamera::SetMainCameraRot(engine::Vector3 euler) {
  CameraModule* module = CameraModule::Find();
  if (module) module->SetRot(engine::FromEuler(euler));
  if (Camera* camera = module ? module->GetCamera() : LastMainCamera()) camera->object().SetEuler(euler);
}

void SubCamera::Describe(engine::TypeOf<SubCamera>& type) { type.Field<&SubCamera::m_LayerNames>(); }

}  // namespace pelm
