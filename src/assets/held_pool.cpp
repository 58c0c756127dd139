/*
 * Ties a request for a pool to the life of an object, within one season.
 */
#include "assets/held_pool.h"

#include "assets/resource_manager.h"

namespace pelm {

HeldPool::HeldPool(std::string name, PoolRootType root, std::function<void(GameObjectPool* pool)> tell)
    : name_(std::move(name)),
      season_(ResourceManager::Season()),
      request_(ResourceManager::LoadPrefabAsyncAndCreatePool(
          name_,
          [this, tell](engine::Object* pool) {
            // May run while request_ is still being set. The flag is declared before request_, so
            // its initial value can't overwrite this.
            is_answered_ = true;
            tell(dynamic_cast<GameObjectPool*>(pool));
          },
          root)) {}

HeldPool::~HeldPool() {
  if (season_.expired()) return;
  if (!is_answered_) ResourceManager::CloseCallBack(request_);
  if (!is_for_good_) ResourceManager::ReleaseResource(name_);
}

}  // namespace pelm
