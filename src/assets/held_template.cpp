/*
 * Asks for a template, with or without a pool, and gives it back on destruction. The number of the
 * request is kept to close its callback, and the season to tell whether there is still anything to
 * give back.
 */
#include "assets/held_template.h"

#include "assets/resource_manager.h"

namespace pelm {

/// What ResourceManager calls with: an object, whose class depends on what was asked for.
template <class T>
static ResourceManager::Callback As(std::function<void(T*)> tell) {
  // The cast turns null and an object of another class into nullptr alike, so `tell` needs just
  // one check.
  return [tell = std::move(tell)](engine::Object* loaded) { tell(dynamic_cast<T*>(loaded)); };
}

HeldTemplate::HeldTemplate(std::string name, std::function<void(const engine::SceneObject* prefab)> tell)
    : name_(std::move(name)),
      season_(ResourceManager::Season()),
      request_(ResourceManager::LoadPrefabAsync(name_, As(std::move(tell)))) {}

HeldTemplate::HeldTemplate(std::string name, PoolRootType root, std::function<void(GameObjectPool* pool)> tell)
    : name_(std::move(name)),
      season_(ResourceManager::Season()),
      request_(ResourceManager::LoadPrefabAsyncAndCreatePool(name_, As(std::move(tell)), root)) {}

HeldTemplate::~HeldTemplate() {
  if (season_.expired()) return;
  ResourceManager::CloseCallBack(request_);
  if (!is_for_good_) ResourceManager::ReleaseResource(name_);
}

}  // namespace pelm
