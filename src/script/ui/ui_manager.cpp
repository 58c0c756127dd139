#include "script/ui/ui_manager.h"

#include <cmath>

#include "actor/bubbles/bubble_info.h"
#include "assets/resource_manager.h"
#include "config/log/debug_log.h"
#include "engine/base/log.h"
#include "engine/input/event_system.h"
#include "engine/render/camera.h"
#include "engine/render/material.h"
#include "engine/render/screen.h"
#include "engine/scene/scenes.h"
#include "engine/ui/canvas.h"
#include "game/lua_helper.h"
#include "script/host/script_stack.h"
#include "script/ui/ui_root.h"

namespace pelm {

using engine::Camera;
using engine::SceneObject;
using engine::The;

static UIRoot root;
static engine::Ref<UIManager> instance;
static engine::Ref<engine::EventSystem> event_system;
static engine::Vector2 screen_scale{0, 0};

UIManager* UIManager::GetInst() {
  if (instance) return instance.Get();
  BubbleInfo::SetUICanvas3DObjShow(true);
  if (SceneObject* existing = The<engine::Scenes>().FindObject("UICanvas"))
    root.Adopt(*existing);
  else
    root.Build();
  if (root.panels) instance = root.panels->GetOrAdd<UIManager>();
  if (engine::EventSystem* added = AddEventSystem(*root.canvas_object)) event_system = added;
  root.canvas_object->SurviveSceneChanges();
  return instance.Get();
}

void UIManager::Reset() {
  instance = nullptr;
  root.camera = nullptr;
  GetInst();
  ResetUICameraOrthographicSize();
}

Camera* UIManager::UICamera() { return root.camera.Get(); }
SceneObject* UIManager::UICanvasObj() { return root.canvas_object.Get(); }
SceneObject* UIManager::GUIRoot() { return root.panels.Get(); }
engine::EventSystem* UIManager::UIEventSystem() { return event_system.Get(); }
float UIManager::ScreenWidthScale() { return screen_scale.x; }
float UIManager::ScreenHeightScale() { return screen_scale.y; }

void UIManager::OnStart() {
  SceneObject* canvas = object().Parent();
  if (!canvas) return;
  root.scaler = canvas->GetBelow<engine::CanvasScaler>();
  if (!root.scaler || root.scaler->reference.x <= 0 || root.scaler->reference.y <= 0) return;
  screen_scale = The<engine::Screen>().Size() / root.scaler->reference;
  root.scaler->match = screen_scale.x < screen_scale.y ? 0 : 1;
}

void UIManager::SetUICameraOrthographicSize(float size) {
  if (root.camera) root.camera->half_height = size;
}

/// What the camera would see of its canvas with a perspective.
static engine::Matrix4 PerspectiveOf(const Camera& camera) {
  Camera eye;
  eye.CopyFrom(camera);
  eye.orthographic = false;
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

static std::optional<UIConfig::Rows> LoadRows(const std::string& name) {
  std::optional<UIConfig::Rows> rows;
  const auto file = ResourceManager::LoadConfigBytes(name);
  if (file && !file->empty())
    engine::Guard(name.c_str(), [&] { rows = UIConfig::Read(*file); });
  else
    The<engine::Log>().Error("LoadUIConfigByName error,[" + name + "] Can't find !");
  return rows;
}

void UIManager::LoadUIConfig() {
  Clear();
  for (const char* name :
       {"client/ABFileConfigHead", "client/ABFileConfigIcon", "client/ABFileConfigSkill", "client/ABFileConfigUI"})
    config_.Add(LoadRows(name));
  if (LuaHelper::IsReviewMode()) config_.Add(LoadRows("client/ABFileConfigReview"));
}

const UIABConfigClass* UIManager::GetUIConfig(int type, int id) const {
  try {
    return &config_.Get(type, id);
  } catch (const std::out_of_range& problem) {
    The<engine::Log>().Error(problem.what());
    LogScriptStack();
    return nullptr;
  }
}

std::string UIManager::GetUIConfigName(int type, int id) const {
  const UIABConfigClass* picture = GetUIConfig(type, id);
  return picture ? picture->AssetName : "";
}

}  // namespace pelm
