#include "script/panels/panel_manager.h"

#include <algorithm>
#include <map>

#include "assets/asset_bundle_module.h"
#include "assets/bundle_load_manager.h"
#include "assets/resource_manager.h"
#include "config/log/debug_log.h"
#include "config/visit.h"
#include "engine/asset/template.h"
#include "engine/base/log.h"
#include "engine/base/main_thread.h"
#include "engine/object/scenes.h"
#include "engine/render/screen.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "script/behaviour/lua_behaviour.h"
#include "script/panels/wide_screen.h"
#include "script/ui/layers.h"
#include "script/ui/ui_manager.h"
#include "script/ui/util.h"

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
/// A panel that was asked for.
struct ComingPanel {
  std::string path;
  PanelManager::Created callback;
  int load = 0;               // the number of that request
  bool has_template = false;  // and waits for another panel to go
};
struct AllPanels {
  std::map<std::string, OpenPanel> open;  // by the path that they were asked for with
  std::map<int, ComingPanel> coming;      // by the number of the request
  std::vector<engine::Ref<SceneObject>> closed;  // until they have gone with the end of the frame

  engine::Subscription resizing = The<engine::Screen>().on_resized.Subscribe([this] {
    for (auto& [path, panel] : open) panel.FitToScreen();
  });
};
static auto& Panels() { return OfVisit<AllPanels>().open; }
static int latest_request = 0;  // a caller may outlive the visit, and mustn't take another's panel for its own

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
  auto& closed = OfVisit<AllPanels>().closed;
  std::erase(closed, nullptr);
  closed.emplace_back(panel);
}

static std::string NameOf(const std::string& path) { return BundleLoadManager::FullABNameToShortABName(path); }

/// nullptr if it can't be opened.
static SceneObject* Open(const SceneObject& prefab, const std::string& path, bool is_local) {
  if (PanelManager::Find(path)) {
    The<engine::Log>().Error(prefab.name + " panel has existed that can NOT create again");
    return nullptr;
  }
  UIManager::GetInst();
  auto copy = engine::CopyOf(prefab);
  copy->name = NameOf(path);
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

/// Two panels of one name keep what they know in the same script module. So the new one comes when the old one has
/// gone, which is after the scripts that have closed it.
static void OnTemplate(int request, engine::Ref<SceneObject> prefab) {
  auto& panels = OfVisit<AllPanels>();
  const auto found = panels.coming.find(request);
  if (found == panels.coming.end()) return;
  const auto is_of_that_name = [name = NameOf(found->second.path)](const auto& old) {
    return old && old->name == name;
  };
  if (prefab && std::ranges::any_of(panels.closed, is_of_that_name)) {
    found->second.has_template = true;
    return The<engine::MainThread>().Post([=] { OnTemplate(request, prefab); });
  }
  const ComingPanel coming = std::move(panels.coming.extract(found).mapped());
  if (!prefab) return LogNoTemplate(coming.path, false);
  SceneObject* panel = Open(*prefab, coming.path, false);
  if (!panel) return ResourceManager::ReleaseResource(coming.path);
  if (coming.callback) coming.callback(*panel);
}

int PanelManager::CreatePanel(const std::string& path, Created callback, bool isLocal) {
  if (isLocal) {
    const auto prefab = ResourceManager::LoadFromLocalRes<engine::Template>(path);
    if (!prefab) return LogNoTemplate(path, true), 0;
    if (SceneObject* panel = Open(prefab->object(), path, true); panel && callback) callback(*panel);
    return 0;
  }
  auto& panels = OfVisit<AllPanels>();
  const int request = ++latest_request;
  panels.coming[request] = {path, std::move(callback)};
  const int load = ResourceManager::LoadPrefabAsync(
      path, [request](engine::Object* prefab) { OnTemplate(request, dynamic_cast<SceneObject*>(prefab)); });
  if (!IsComing(request)) return request;  // it came at once, and the path may have gone with whoever asked for it
  panels.coming[request].load = load;
  const AssetBundleModule* bundles = AssetBundleModule::GetInst();
  if (bundles && !bundles->HasPrefab(path)) GiveUp(request);  // the bundles tell nobody of a name that they don't know
  return request;
}

bool PanelManager::IsComing(int request) { return OfVisit<AllPanels>().coming.contains(request); }

void PanelManager::GiveUp(int request) {
  const auto given_up = OfVisit<AllPanels>().coming.extract(request);
  if (!given_up) return;
  ResourceManager::CloseCallBack(given_up.mapped().load);
  if (given_up.mapped().has_template) ResourceManager::ReleaseResource(given_up.mapped().path);
}

int PanelManager::CreatePanel(const std::string& path, engine::Callable func, engine::Table self) {
  const auto finish = [func, self](SceneObject& panel) {
    panel.GetOrAdd<engine::Canvas>().own_order = true;
    if (func) func(self, &panel);
  };
  return CreatePanel(path, finish, false);
}

SceneObject* PanelManager::Find(const std::string& path) {
  const auto panel = Panels().find(path);
  return panel == Panels().end() ? nullptr : panel->second.object.Get();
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

engine::Camera* PanelManager::UICamera() { return Util::GetUICamera(); }

void PanelManager::Describe(engine::TypeOf<PanelManager>& type) {
  type.ForScripts("LuaFramework")
      .Static("GetInst", [] { return &GetInst(); })
      .Static<&GetInst>()
      .Static("CreatePanel", [](std::string path, engine::Callable func,
                                engine::Table self) { CreatePanel(path, std::move(func), std::move(self)); })
      .Static("ClosePanelUI", [](engine::Ref<SceneObject> panel) { ClosePanelUI(panel.Get()); });
}

}  // namespace pelm
