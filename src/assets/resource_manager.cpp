#include "assets/resource_manager.h"

#include <map>

#include "engine/asset/template.h"
#include "engine/base/log.h"
#include "engine/routine/routine.h"
#include "engine/scene/scenes.h"

namespace pelm {

ResourceManager& ResourceManager::GetInst() {
  static engine::Ref<ResourceManager> instance;
  if (!instance) instance = engine::The<engine::Scenes>().FindFirst<ResourceManager>();
  if (!instance) {
    auto& object = engine::The<engine::Scenes>().Active().Create("_ResourceManager");
    object.SurviveSceneChanges();
    instance = object.Add<ResourceManager>();
  }
  return *instance;
}

void ResourceManager::LoadResource(std::function<void()> completion) {
  engine::The<engine::Log>().Info("[ResMgr] Init ab system.");
  if (ResourceLoadOk)
    completion();
  else
    engine::The<engine::Log>().Error("[ResMgr] There are no bundles yet to load");
}

static std::map<int, ResourceManager::PrefabCallback> requests;
static std::multimap<std::string, std::shared_ptr<engine::Template>> held_prefabs;

static engine::Routine Answer(int id, std::string name) {
  co_await engine::NextFrame();
  auto request = requests.extract(id);
  if (!request) co_return;
  auto prefab = engine::The<engine::Resources>().Load<engine::Template>("bundles/" + name);
  if (prefab) held_prefabs.emplace(name, prefab);
  if (request.mapped()) request.mapped()(prefab ? &prefab->object() : nullptr);
}

int ResourceManager::LoadPrefabAsync(const std::string& name, PrefabCallback callback) {
  static int latest = 0;
  requests[++latest] = std::move(callback);
  engine::The<engine::Routines>().Start(Answer(latest, name));
  return latest;
}

void ResourceManager::CloseCallBack(int request) { requests.erase(request); }

void ResourceManager::ReleaseResource(const std::string& name) {
  if (auto held = held_prefabs.find(name); held != held_prefabs.end()) held_prefabs.erase(held);
}

std::optional<std::string> ResourceManager::LoadConfigBytes(const std::string& path) {
  auto file = engine::The<engine::Resources>().Open("bundles/config/" + path + ".json");
  return file ? std::optional(std::move(file->bytes)) : std::nullopt;
}

void ResourceManager::Reset() { requests.clear(); }

}  // namespace pelm
