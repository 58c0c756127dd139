/*
 * Lends out copies of a prefab and takes them back. Spawn takes the front of the queue of free
 * copies or makes a new one; UnSpawn switches a copy off and puts it at the back. Beside the
 * queue, one list holds the copies made here, and a map by id holds their first scale and whether
 * they have come back. Switching a copy on or off can run code that calls the pool again, so the
 * order of steps matters.
 */
#include "assets/pools/game_object_pool.h"

#include "config/log/debug_log.h"
#include "config/log/script_stack.h"
#include "engine/animation/animated.h"
#include "engine/object/scene_object.h"
#include "engine/render/particle_system.h"
#include "engine/render/trail_renderer.h"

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
    Keep(copy, true);
    available_.emplace_back(copy);
    copy.SetActive(false);
  }
}

void GameObjectPool::SetPrefab(SceneObject* prefab) { prefab_ = prefab; }

void GameObjectPool::SetParent(SceneObject* parent) { parent_ = parent; }

void GameObjectPool::Keep(SceneObject& copy, bool is_free) {
  // Sweeps only when the list is full, and then makes room for twice what is left. If 2 of 8 are
  // gone, 6 remain with room for 12, so the next sweep waits until that room is used up.
  if (all_.size() == all_.capacity()) ForgetDestroyed();
  all_.emplace_back(copy);
  if (init_func_) init_func_(copy);
  // The scale is read after the callback has run, so what the callback sets counts as the copy's
  // own size.
  states_.insert_or_assign(copy.InstanceId(), State{copy, copy.LocalScale(), is_free});
}

/// Rarely, for it looks at all copies.
void GameObjectPool::ForgetDestroyed() {
  std::erase_if(all_, [](const Ref<SceneObject>& copy) { return !copy; });
  std::erase_if(states_, [](const auto& entry) { return !entry.second.copy; });
  all_.reserve(2 * all_.size());
}

// ---- Out of the pool.

SceneObject* GameObjectPool::Spawn(engine::Vector3 position, engine::Quaternion rotation) {
  SceneObject* copy = TakeFree();
  if (copy) {
    copy->SetPosition(position);
    copy->SetRotation(rotation);
  } else if (prefab_) {
    copy = &prefab_->CopyTo(position, rotation);
    copy->SetParent(parent_.Get());  // and stays as large as it is in the world
    // After SetParent, for the local scale that Keep remembers depends on the parent.
    Keep(*copy, false);
  } else {
    DebugLog::LogErrorFormat("Spawnnull == kObject AvailableObjects.Count:{0}", GetAvailableCount());
    return nullptr;
  }
  // Last, so that components that wake up find the copy at its place and in its size.
  Activate(*copy);
  return copy;
}

/// Clips begin anew, and nothing still flies or glows behind it.
static void Renew(const SceneObject& copy) {
  for (auto* animated : copy.AllBelow<engine::Animated>(true)) animated->Restart();
  for (auto* particles : copy.AllBelow<engine::ParticleSystem>(true)) particles->Clear();
  for (auto* trail : copy.AllBelow<engine::TrailRenderer>(true)) trail->Clear();
}

SceneObject* GameObjectPool::TakeFree() {
  while (!available_.empty() && !available_.front()) available_.pop_front();
  if (available_.empty()) return nullptr;
  SceneObject* copy = available_.front().Get();
  available_.pop_front();
  // The entry is there: a copy is queued only while the map has its id, and sweeping drops only
  // destroyed ones.
  State& state = states_.at(copy->InstanceId());
  state.has_come_back = false;
  Renew(*copy);
  copy->SetLocalScale(state.scale);
  return copy;
}

void GameObjectPool::Activate(SceneObject& object) const {
  object.SetActive(true);
  if (!activate_children_) return;
  for (SceneObject* child : object.Children()) Activate(*child);
}

// ---- And back.

bool GameObjectPool::UnSpawn(SceneObject& copy) {
  const int32_t id = copy.InstanceId();
  // A copy that the map doesn't know gets an entry with its present scale; a known one keeps the
  // scale it had when new.
  State& state = states_.try_emplace(id, State{copy, copy.LocalScale(), false}).first->second;
  // Marked before it is switched off, so a second return from within SetActive ends here and the
  // copy isn't queued twice.
  if (std::exchange(state.has_come_back, true)) {
    DebugLog::LogErrorFormat("Object has UnSpawn!{0}", copy.name);
    LogScriptStack(true);
    return false;
  }
  // Components that hear that it is switched off may ask for a copy, give this one back again, or end the pool.
  const Ref<GameObjectPool> self = this;
  const Ref<SceneObject> returned = copy;
  copy.SetParent(parent_.Get());
  copy.SetActive(false);
  // The id is missing if ClearAll ran in the meantime. The pool itself is checked first, since the
  // map goes with it.
  if (self && returned && states_.contains(id)) available_.push_back(returned);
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
  // Goes through a copy of the list, for components that are switched off may spawn and make the
  // list grow.
  for (const Ref<SceneObject>& copy : Copies(all_)) {
    if (!copy)
      DebugLog::LogErrorFormat("[UnSpawnAll]error:{0}", name_);
    else if (copy->IsActiveSelf())
      UnSpawn(*copy);
  }
}

// Takes all copies before it gives one back; otherwise each turn could get the same one again.
// With 1 free copy and a count of 3, it takes that one and makes 2.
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
  // Emptied before anything is destroyed, so an UnSpawn that is still under way finds no entry and
  // doesn't queue its copy.
  available_.clear();
  states_.clear();
  for (const Ref<SceneObject>& copy : std::exchange(all_, {})) {
    if (!copy) continue;
    if (immediately)
      copy->DestroyNow();
    else
      copy->Destroy();
  }
}

void GameObjectPool::ForEach(const InitializeFunc& action, bool activeOnly) const {
  // A copy of the list again, so the action may spawn.
  for (const Ref<SceneObject>& copy : Copies(all_)) {
    if (copy && action && (copy->IsActive() || !activeOnly)) action(*copy);
  }
}

}  // namespace pelm
