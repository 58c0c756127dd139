#pragma once

#include <deque>
#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/math/math.h"
#include "engine/type/ref.h"

namespace engine {
class SceneObject;
}

namespace pelm {

/// Lends out copies of a template, and makes a new one only when all are in use. A copy that has come back moves as if
/// it had just been made, and is as large.
///
/// Lend in pool_ctrl.h takes a copy that knows the way back.
class GameObjectPool : public engine::SharedObject {
 public:
  using InitializeFunc = std::function<void(engine::SceneObject& copy)>;
  using Copies = std::vector<engine::Ref<engine::SceneObject>>;

  /// The callback brings each new copy into shape. With `activateChildren` a copy is lent out with everything below it
  /// switched on. Copies lie below the parent.
  GameObjectPool(std::string name, engine::SceneObject* prefab, int preloadCount, InitializeFunc initFunc,
                 bool activateChildren, engine::SceneObject* parent);

  /// A copy at that place of the world; nullptr if the template is gone.
  engine::SceneObject* Spawn(engine::Vector3 position, engine::Quaternion rotation);
  /// Takes a copy back, and returns false if it has come back already. Nobody gets it before it has been switched off.
  bool UnSpawn(engine::SceneObject& copy);
  /// The same for a PoolCtrl, which may outlive the pool: its copy is destroyed then.
  InitializeFunc UnSpawnFunc();

  void UnSpawnAll();  // all that are switched on
  void PrePopulate(int count);
  /// Destroys all copies, also those in use; now, or at the end of the frame.
  void ClearAll(bool immediately);

  void ForEach(const InitializeFunc& action, bool activeOnly) const;
  const Copies& GetAllObjects() const { return all_; }
  const std::deque<engine::Ref<engine::SceneObject>>& GetUnspawnObjects() const { return available_; }
  int GetAllCount() const { return static_cast<int>(all_.size()); }
  int GetAvailableCount() const { return static_cast<int>(available_.size()); }
  int GetActiveCount() const { return GetAllCount() - GetAvailableCount(); }

  const std::string& Name() const { return name_; }
  engine::SceneObject* Prefab() const { return prefab_.Get(); }
  void SetPrefab(engine::SceneObject* prefab);  // for new copies
  engine::SceneObject* Parent() const { return parent_.Get(); }
  void SetParent(engine::SceneObject* parent);

 private:
  struct State {
    engine::Ref<engine::SceneObject> copy;
    engine::Vector3 scale;  // of a new copy
    bool has_come_back;
  };
  engine::SceneObject* TakeFree();
  void Keep(engine::SceneObject& copy, bool is_free);
  void ForgetDestroyed();
  void Activate(engine::SceneObject& object) const;

  const std::string name_;
  engine::Ref<engine::SceneObject> prefab_, parent_;
  const InitializeFunc init_func_;
  const bool activate_children_;
  Copies all_;
  std::unordered_map<int32_t, State> states_;               // by the copy's id
  std::deque<engine::Ref<engine::SceneObject>> available_;  // the copy that came back first is lent out first
};

}  // namespace pelm
