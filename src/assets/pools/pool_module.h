#pragma once

#include <map>
#include <vector>

#include "assets/pools/game_object_pool.h"
#include "engine/type/type_of.h"
#include "framework/game_module.h"

namespace pelm {

/// What a pool's copies are, and so below which object of the battle they lie.
enum class PoolRootType { ACTOR, SKILL, OTHER };
void Describe(engine::TypeOf<PoolRootType>& type);

/// What such copies lie below while they are free: the scene objects "ActorRoot" and "SkillRoot".
engine::SceneObject& PoolRoot(PoolRootType type);
/// The scene object of that name that holds what comes out of pools. One that isn't there is made, and survives scene
/// changes. All that is below it goes with the player's visit.
engine::SceneObject& RootObject(const std::string& name);

/// The game's pools, by name.
class PoolModule : public GameModule {
 public:
  using PoolPtr = std::shared_ptr<GameObjectPool>;

  /// The pool of that name, or a new one. The other arguments are for a new one; a template or a parent also takes the
  /// place of one that is gone. Without a template, the one of this name is taken out of the asset bundles; nullptr if
  /// they have none.
  PoolPtr CreatePool(const std::string& name, engine::SceneObject* prefab, int preloadCount, bool activateChildren,
                     engine::SceneObject* parent, GameObjectPool::InitializeFunc initFunc = {});
  /// A copy out of the pool of that name, with a PoolCtrl that is ready to give it back. Without a parent the pool's
  /// copies lie below the scene object "PoolRoot".
  engine::SceneObject* CreateObject(const std::string& name, engine::SceneObject* prefab, bool activateChildren,
                                    engine::Vector3 position, engine::Quaternion rotation,
                                    engine::SceneObject* parent = nullptr);

  struct Entry {
    PoolPtr pool;
    bool is_from_bundle;
    double last_use;  // in game time
  };
  const std::map<std::string, Entry>& GetPools() const { return pools_; }
  bool CheckPoolExist(const std::string& name) const { return pools_.contains(name); }

  // Ends one pool, or all, with their copies: now, or at the end of the frame.
  void Clear(bool immediately, const std::string& name);
  void Clear(bool immediately);
  void Release();  // all copies go back to their pools

  // Ends pools that nobody has asked for in a while, but leaves a few.
  bool GCPoolActive = false;
  bool GCImmediately = true;
  size_t GCAbove = 5;  // pools that are left
  double GCInterval = 30, GCTime = 30;
  void GCNow() { CollectIdlePools(0); }

  void OnUpdate() override;

 private:
  static engine::SceneObject* Load(const std::string& name);
  void CollectIdlePools(double idle_time);

  std::map<std::string, Entry> pools_;
  engine::Ref<engine::SceneObject> root_;
  double last_collection_ = 0;
};

}  // namespace pelm
