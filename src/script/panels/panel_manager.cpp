#include "script/panels/panel_manager.h"

#include <map>

#include "assets/bundle_load_manager.h"
#include "assets/resource_manager.h"
#include "config/log/debug_log.h"
#include "config/visit.h"
#include "engine/asset/template.h"
#include "engine/base/log.h"
#include "engine/object/scenes.h"
#include "engine/render/screen.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "script/behaviour/lua_behaviour.h"
#include "script/panels/wide_screen.h"
#include "script/ui/layers.h"
#include "script/ui/ui_manager.h"

namespace pelm {

using engine::SceneObject;
using engine::The;

struct OpenPanel {
  engine::Ref<SceneObject> object;
  bool is_local = false;  // its template belongs to the package, and needn't be given back
  MiddleOfScreen middle;

  void FitToScreen() {
    auto* area = object ? object->Get<engine::Area>() : nullptr;
    if (area) middle.Keep(*area);
  }
};
struct OpenPanels {
  std::map<std::string, OpenPanel> by_path;  // that they were asked for with

  engine::Subscription resizing = The<engine::Screen>().on_resized.Subscribe([this] {
    for (auto& [path, panel] : by_path) panel.FitToScreen();
  });
};
static auto& Panels() { return OfVisit<OpenPanels>().by_path; }

PanelManager& PanelManager::GetInst(SceneObject* carrier) {
  static engine::Ref<PanelManager> instance;
  if (!instance) instance = The<engine::Scenes>().FindFirst<PanelManager>();
  if (instance) return *instance;
  SceneObject& object = carrier ? *carrier : The<engine::Scenes>().Active().Create("_PanelManager");
  object.SurviveSceneChanges();
  instance = object.Add<PanelManager>();
  UIManager::GetInst();
  if (!UIManager::GUIRoot()) DebugLog::LogErrorFormat("PanelManager Error: Parent = null");
  return *instance;
}

static void LogNoTemplate(const std::string& path, bool is_local) {
  The<engine::Log>().Error(
      engine::Format("PanelManager::LoadPrefab::InvalidPrefab, path={0}, local={1}", path, is_local));
}

/// It isn't drawn any more, although it goes only after this frame.
static void Remove(SceneObject& panel) {
  panel.GetOrAdd<engine::CanvasGroup>().alpha = 0;
  panel.Destroy();
}

static bool IsOpen(const std::string& path) {
  const auto panel = Panels().find(path);
  return panel != Panels().end() && panel->second.object;
}

/// None if it can't be opened.
static SceneObject* Open(const SceneObject& prefab, const std::string& path, bool is_local) {
  if (IsOpen(path)) {
    The<engine::Log>().Error(prefab.name + " panel has existed that can NOT create again");
    return nullptr;
  }
  UIManager::GetInst();
  auto copy = engine::CopyOf(prefab);
  copy->name = BundleLoadManager::FullABNameToShortABName(path);
  copy->layer = kUILayer;
  copy->SetActive(true);
  copy->SetLocalScale(engine::kOne);
  SceneObject& panel = SceneObject::Place(std::move(copy), UIManager::GUIRoot());
  panel.SetLocalPosition(engine::kZero);
  if (auto* area = panel.Get<engine::Area>()) area->SetSizeDelta({0, 0});
  OpenPanel& open = Panels()[path] = {panel, is_local};
  open.FitToScreen();
  panel.GetOrAdd<LuaBehaviour>();
  return &panel;
}

int PanelManager::CreatePanel(const std::string& path, Created callback, bool isLocal) {
  if (isLocal) {
    const auto prefab = ResourceManager::LoadFromLocalRes<engine::Template>(path);
    if (!prefab) return LogNoTemplate(path, true), 0;
    if (SceneObject* panel = Open(prefab->object(), path, true); panel && callback) callback(*panel);
    return 0;
  }
  return ResourceManager::LoadPrefabAsync(path, [path, callback](engine::Object* prefab) {
    auto* object = dynamic_cast<SceneObject*>(prefab);
    if (!object) return LogNoTemplate(path, false);
    if (SceneObject* panel = Open(*object, path, false); panel && callback) callback(*panel);
  });
}

void PanelManager::GiveUp(int request) { ResourceManager::CloseCallBack(request); }

void PanelManager::CreatePanel(const std::string& path, engine::Callable func, engine::Table self) {
  const auto finish = [func, self](SceneObject& panel) {
    panel.GetOrAdd<engine::Canvas>().own_order = true;
    if (func) func(self, &panel);
  };
  CreatePanel(path, finish, false);
}

void PanelManager::ClosePanelUI(SceneObject* panel, bool keepRes) {
  if (!panel) return;
  for (auto& [path, open] : Panels()) {
    if (open.object != panel) continue;
    if (!keepRes && !open.is_local) ResourceManager::ReleaseResource(path);
    Panels().erase(path);
    break;
  }
  Remove(*panel);
}

void PanelManager::Clear() {
  for (auto& [path, panel] : std::exchange(Panels(), {})) {
    if (panel.object) Remove(*panel.object);
  }
}

engine::Camera* PanelManager::UICamera() {
  UIManager::GetInst();
  return UIManager::UICamera();
}

void PanelManager::Describe(engine::TypeOf<PanelManager>& type) {
  type.ForScripts("LuaFramework")
      .Static("GetInst", [] { return &GetInst(); })
      .Static<&GetInst>()
      .Static("CreatePanel", [](std::string path, engine::Callable func,
                                engine::Table self) { CreatePanel(path, std::move(func), std::move(self)); })
      .Static("ClosePanelUI", [](engine::Ref<SceneObject> panel) { ClosePanelUI(panel.Get()); });
}

}  // namespace pelm
