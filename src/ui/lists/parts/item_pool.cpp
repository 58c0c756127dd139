/*
 * Lends a list its items from a pool of its own and takes them back. An item still under a finger
 * waits in held_, and goes back to its entry if that is lent again.
 */
#include "ui/lists/parts/item_pool.h"

#include "assets/pools/pool_ctrl.h"
#include "assets/pools/pool_module.h"
#include "framework/game_modules.h"

namespace pelm {

using engine::SceneObject;

void ItemPool::Open(const ItemTemplate& original, int copies, SceneObject& parent, const engine::Object& list) {
  // Opening again with the same original and parent keeps the pool and its items, even if `copies`
  // differs.
  if (IsOpen() && original_.Get() == original.Get() && parent_ == &parent) return;
  Close();
  original_ = original;
  parent_ = parent;
  name_ = original->name + std::to_string(list.InstanceId());
  Module<PoolModule>().CreatePool(name_, original.Get(), copies, false, &parent);
}

void ItemPool::Close() {
  if (!IsOpen()) return;
  // Held items are released before the pool is cleared.
  held_.LetGoOfAll();
  // The module is looked up without assuming it exists, since the destructor comes here too.
  if (auto* pools = engine::The<GameModules>().Get<PoolModule>()) pools->Clear(false, name_);
  name_.clear();
}

SceneObject* ItemPool::Lend(int entry) {
  if (!IsOpen() || !original_ || !parent_) return nullptr;
  SceneObject* item = held_.Take(entry);
  if (!item) {
    item = Module<PoolModule>().CreateObject(name_, original_.Get(), false, engine::kZero, engine::kNoRotation,
                                             parent_.Get());
  }
  ItemTemplate::PutAtOrigin(*item);
  item->name = original_->name + std::to_string(entry);
  return item;
}

void ItemPool::GiveBack(SceneObject& item) const {
  // Undoes the naming in Lend, which makes "Cell" into "Cell7" for entry 7.
  if (original_) item.name = original_->name;
  if (auto* way_back = item.Get<PoolCtrl>()) way_back->Release();
}

}  // namespace pelm
