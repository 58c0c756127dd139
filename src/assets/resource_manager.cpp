#include "assets/resource_manager.h"

#include "engine/base/log.h"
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

}  // namespace pelm
