/*
 * Provides the canvas, scaler, camera and panel root that UIManager works with. Adopt looks them
 * up in the scene by tag and name, while Build creates them with fixed settings;
 * UIManager::GetInst picks one of the two. It calls AddEventSystem afterwards, because that hangs
 * its object below the canvas.
 */
#include "script/ui/ui_root.h"

#include "config/log/debug_log.h"
#include "engine/device/device.h"
#include "engine/input/event_system.h"
#include "engine/object/scenes.h"
#include "engine/render/camera.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "script/ui/layers.h"
#include "script/ui/ui_manager.h"

namespace pelm {

using engine::Camera;
using engine::Canvas;
using engine::SceneObject;
using engine::The;

static SceneObject* FirstTagged(const char* tag) {
  const auto tagged = The<engine::Scenes>().FindTagged(tag);
  return tagged.empty() ? nullptr : tagged.front();
}

void UIRoot::Adopt(SceneObject& existing) {
  canvas_object = existing;
  panels = FirstTagged("GUIRoot");
  // Without panels UIManager::GetInst has nothing to attach the manager to and returns null.
  if (panels)
    panels->SetLocalPosition(engine::kZero);
  else
    DebugLog::LogErrorFormat("Can't find GUIRoot!!!");

  // A camera found earlier is kept; UIManager::Reset empties the field to force a new search.
  if (!camera) {
    SceneObject* object = FirstTagged("GuiCamera");
    if (!object) object = The<engine::Scenes>().FindObject("UICamera");
    if (object) {
      // A camera that was found by its name is found by its tag next time.
      object->tag = "GuiCamera";
      camera = object->Get<Camera>();
    } else {
      DebugLog::LogErrorFormat("Can't find UICamera");
    }
  }
  if (!existing.Get<Canvas>()) DebugLog::LogErrorFormat("UICanvas <Canvas> is not exist!!!");
  scaler = existing.Get<engine::CanvasScaler>();
}

/// Sees nothing but the interface, and draws over what the other cameras have drawn.
static Camera& AddUICamera(SceneObject& canvas, float half_height) {
  SceneObject& object = canvas.AddChild("UICamera");
  object.layer = kUILayer;
  object.tag = "GuiCamera";
  object.SetLocalPosition({0, 0, -1000});
  auto& camera = object.Add<Camera>();
  camera.clear = Camera::Clear::Depth;
  camera.background = {0, 0, 0, 0};
  // Layers 5 and 8 make a mask of 32 + 256 = 288. Bubbles on layer 9 aren't drawn by this camera.
  camera.culling_mask = 1u << kUILayer | 1u << kSecondUILayer;
  camera.orthographic = true;
  camera.half_height = half_height;
  camera.depth = 10;
  return camera;
}

/// Where no camera draws, the screen is black.
static void AddSafeCamera(SceneObject& canvas) {
  auto& camera = canvas.AddChild("SafeCamera").Add<Camera>();
  camera.clear = Camera::Clear::Color;
  camera.background = {0, 0, 0, 1};
  // Draws no objects and only clears; its depth puts it before the interface's camera, which has
  // 10.
  camera.culling_mask = 0;
  camera.depth = -50;
}

static SceneObject& AddPanelRoot(SceneObject& canvas) {
  SceneObject& object = canvas.AddChild("GUIRoot");
  object.layer = kUILayer;
  object.tag = "GUIRoot";
  auto& area = object.Add<engine::Area>();
  // Anchored to opposite corners without offsets, the area follows the size of the canvas.
  area.SetAnchors({0, 0}, {1, 1});
  area.SetOffsets({0, 0}, {0, 0});
  return object;
}

void UIRoot::Build() {
  SceneObject& object = The<engine::Scenes>().Active().Create("UICanvas");
  object.layer = kUILayer;
  canvas_object = object;
  auto& own_scaler = object.Add<engine::CanvasScaler>();
  own_scaler.reference = {UIManager::ManualWidth, UIManager::ManualHeight};
  own_scaler.match = 1;
  scaler = own_scaler;

  // Needs the scaler made above: half of 750 is 375, which at 75 pixels per unit would be 5 units.
  camera = AddUICamera(object, UIManager::ManualHeight / 2 / own_scaler.pixels_per_unit);
  AddSafeCamera(object);
  auto& canvas = object.Add<Canvas>();
  canvas.mode = Canvas::Mode::Camera;
  canvas.camera = camera;
  canvas.plane_distance = 10;
  object.SetLocalPosition(engine::kZero);  // it had fitted itself to the screen
  // Comes after mode, camera and distance are set, so that the canvas is fitted with them.
  canvas.Fit();
  panels = AddPanelRoot(object);
}

engine::EventSystem* AddEventSystem(SceneObject& canvas) {
  if (The<engine::Scenes>().FindFirst<engine::EventSystem>()) return nullptr;
  SceneObject& object = canvas.AddChild("EventSystem");
  object.layer = kUILayer;
  auto& system = object.Add<engine::EventSystem>();
  // Whole pixels, rounded down: 420 dots per inch give 10, and 96 give 2.
  system.SetDragThreshold(int(The<engine::Device>().dots_per_inch) * 5 / 210);
  return &system;
}

}  // namespace pelm
