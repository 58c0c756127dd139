#include "assets/pools/game_object_pool.h"

#include <algorithm>

#include "config/log/debug_log.h"
#include "config/log/script_stack.h"
#include "engine/object/scene_object.h"

namespace pelm {

using engine::Ref;
using engine::SceneObject;

GameObjectPool::GameObjectPool(std::string name, SceneObject* prefab, int preloadCount, InitializeFunc initFunc,
                               bool activateChildren, SceneObject* parent)
    : name_(std::move(name)),
      prefab_(prefab),
      parent_(parent),
      init_func_(std::move(initFunc)),
      activate_children_(activateChildren) {
  for (int i = 0; i < preloadCount; ++i) {
    if (!prefab_) {
      DebugLog::LogFormat("GameObjectPool null == kObject");
      continue;
    }
    SceneObject& copy = prefab_->CopyTo(engine::kZero, engine::kNoRotation, parent);
    Keep(copy);
    available_.emplace_back(copy);
    copy.SetActive(false);
  }
}

void GameObjectPool::SetPrefab(SceneObject* prefab) { prefab_ = prefab; }

void GameObjectPool::Keep(SceneObject& copy) {
  all_.emplace_back(copy);
  if (init_func_) init_func_(copy);
}

SceneObject* GameObjectPool::Spawn(engine::Vector3 position, engine::Quaternion rotation) {
  if (available_.empty() || !available_.front()) ForgetDestroyed();
  SceneObject* copy;
  if (!available_.empty()) {
    copy = available_.front().Get();
    available_.pop_front();
    copy->SetPosition(position);
    copy->SetRotation(rotation);
  } else if (prefab_) {
    copy = &prefab_->CopyTo(position, rotation);
    copy->SetParent(parent_.Get());  // and stays as large as it is in the world
    Keep(*copy);
  } else {
    DebugLog::LogErrorFormat("Spawnnull == kObject AvailableObjects.Count:{0}", GetAvailableCount());
    return nullptr;
  }
  Activate(*copy);
  return copy;
}

void GameObjectPool::ForgetDestroyed() {
  const auto is_gone = [](const Ref<SceneObject>& copy) { return !copy; };
  std::erase_if(all_, is_gone);
  std::erase_if(available_, is_gone);
}

void GameObjectPool::Activate(SceneObject& object) const {
  object.SetActive(true);
  if (!activate_children_) return;
  for (SceneObject* child : object.Children()) Activate(*child);
}

bool GameObjectPool::UnSpawn(SceneObject& copy) {
  if (std::ranges::count(available_, &copy, &Ref<SceneObject>::Get)) {
    DebugLog::LogErrorFormat("Object has UnSpawn!{0}", copy.name);
    LogScriptStack(true);
    return false;
  }
  available_.emplace_back(copy);
  copy.SetParent(parent_.Get());
  copy.SetActive(false);
  return true;
}

GameObjectPool::InitializeFunc GameObjectPool::UnSpawnFunc() {
  return [pool = Ref(this)](SceneObject& copy) {
    if (pool)
      pool->UnSpawn(copy);
    else
      copy.Destroy();
  };
}

void GameObjectPool::UnSpawnAll() {
  for (const Ref<SceneObject>& copy : Copies(all_)) {
    if (!copy)
      DebugLog::LogErrorFormat("[UnSpawnAll]error:{0}", name_);
    else if (copy->IsActiveSelf())
      UnSpawn(*copy);
  }
}

void GameObjectPool::PrePopulate(int count) {
  Copies copies;
  for (int i = 0; i < count; ++i) {
    SceneObject* copy = Spawn(engine::kZero, engine::kNoRotation);
    if (!copy) break;
    copy->SetActive(false);
    copies.emplace_back(copy);
  }
  for (const auto& copy : copies) UnSpawn(*copy);
}

void GameObjectPool::ClearAll(bool immediately) {
  available_.clear();
  for (const Ref<SceneObject>& copy : std::exchange(all_, {})) {
    if (!copy) continue;
    if (immediately)
      copy->DestroyNow();
    else
      copy->Destroy();
  }
}

void GameObjectPool::ForEach(const InitializeFunc& action, bool activeOnly) const {
  for (const Ref<SceneObject>& copy : Copies(all_)) {
    if (copy && action && (copy->IsActive() || !activeOnly)) action(*copy);
  }
}

}  // namespace pelm
