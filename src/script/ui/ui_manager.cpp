/*
 * Keeps the one root of the interface in file statics and gives the rest of the program access to
 * its canvas, camera and panels. GetInst fills the root on first use, from a "UICanvas" in the
 * scene or by building one, and attaches the manager to the panel root. The accessors only read
 * the statics, so they return null until GetInst has run. Once started, the manager refits the
 * canvas scaler whenever the screen is resized.
 */
#include "script/ui/ui_manager.h"

#include <cmath>

#include "engine/base/log.h"
#include "engine/input/event_system.h"
#include "engine/material/material.h"
#include "engine/object/scenes.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/ui/canvas.h"
#include "script/ui/ui_root.h"

namespace pelm {

using engine::Camera;
using engine::SceneObject;
using engine::The;

static UIRoot root;
static engine::Ref<UIManager> instance;
static engine::Ref<engine::EventSystem> event_system;

UIManager* UIManager::GetInst() {
  if (instance) return instance.Get();
  if (SceneObject* existing = The<engine::Scenes>().FindObject("UICanvas"))
    root.Adopt(*existing);
  else
    root.Build();
  // The manager sits on the panel root. Without one there is no instance, and the next call goes
  // through the setup again.
  if (root.panels) instance = root.panels->GetOrAdd<UIManager>();
  OnBuilt().Raise();
  if (engine::EventSystem* added = AddEventSystem(*root.canvas_object)) event_system = added;
  root.canvas_object->SurviveSceneChanges();
  return instance.Get();
}

void UIManager::Reset() {
  instance = nullptr;
  // Adopt searches for a camera only if this is empty.
  root.camera = nullptr;
  GetInst();
  ResetUICameraOrthographicSize();
}

engine::Event<>& UIManager::OnBuilt() {
  static engine::Event<> event;
  return event;
}

Camera* UIManager::UICamera() { return root.camera.Get(); }
SceneObject* UIManager::UICanvasObj() { return root.canvas_object.Get(); }
SceneObject* UIManager::GUIRoot() { return root.panels.Get(); }
engine::EventSystem* UIManager::UIEventSystem() { return event_system.Get(); }

/// Pixels for one unit of the canvas' reference size.
static engine::Vector2 ScreenScale() {
  const engine::Vector2 reference = root.scaler ? root.scaler->reference : engine::Vector2(0);
  // A screen of 2668 by 1500 gives 2 by 2; a missing or zero reference gives 0 instead of a
  // division by zero.
  return reference.x > 0 && reference.y > 0 ? The<engine::Screen>().Size() / reference : engine::Vector2(0);
}
float UIManager::ScreenWidthScale() { return ScreenScale().x; }
float UIManager::ScreenHeightScale() { return ScreenScale().y; }

void UIManager::OnStart() {
  FitToScreen();
  resizing_ = The<engine::Screen>().on_resized.Subscribe([this] { FitToScreen(); });
}

void UIManager::FitToScreen() {
  SceneObject* canvas = object().Parent();
  if (!canvas) return;
  root.scaler = canvas->GetBelow<engine::CanvasScaler>();
  const engine::Vector2 scale = ScreenScale();
  // The smaller scale decides. At 2001 by 750 the scales are 1.5 and 1, so the height is matched
  // and the extra width shows more at the sides.
  if (scale != engine::Vector2(0)) root.scaler->match = scale.x < scale.y ? 0 : 1;
}

void UIManager::SetUICameraOrthographicSize(float size) {
  if (root.camera) root.camera->half_height = size;
}

/// What the camera would see of its canvas with a perspective.
static engine::Matrix4 PerspectiveOf(const Camera& camera) {
  Camera eye;
  eye.CopyFrom(camera);
  eye.orthographic = false;
  // The angle keeps the same height in view at z = 0: a half height of 375 seen from 1000 away
  // gives about 41 degrees.
  eye.field_of_view = 2 * engine::kDegrees * std::atan2(camera.half_height, std::abs(camera.object().Position().z));
  return eye.Projection();
}

void UIManager::ResetUICameraOrthographicSize() {
  Camera* camera = UICamera();
  if (!camera) return;
  auto& shaders = The<engine::GlobalShaderValues>();
  const engine::Matrix4 projection = PerspectiveOf(*camera);
  shaders.lists["_PerspCamProj"] = {&projection[0][0], &projection[0][0] + 16};
  const engine::Vector3 light = engine::FromEuler({-147.02f, 13.7f, 0}) * engine::kForward;
  shaders.lists["_GlobalCharLight"] = {light.x, light.y, light.z};  // falls on the figures that panels show
  if (root.scaler) camera->half_height = ManualHeight / 2 / root.scaler->pixels_per_unit;
}

std::string UIManager::GetUIConfigName(int type, int id) {
  const UIABConfigClass* picture = GetUIConfig(type, id);
  return picture ? picture->AssetName : "";
}

}  // namespace pelm
