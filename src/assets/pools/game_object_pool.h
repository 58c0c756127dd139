#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/math/math.h"
#include "engine/type/ref.h"

namespace engine {
class SceneObject;
}

namespace pelm {

/// Lends out copies of a template, and makes a new one only when all are in use.
///
/// Who gets a copy mostly puts a PoolCtrl on it, which knows the way back.
class GameObjectPool : public engine::SharedObject {
 public:
  using InitializeFunc = std::function<void(engine::SceneObject& copy)>;
  using Copies = std::vector<engine::Ref<engine::SceneObject>>;

  /// The callback brings each new copy into shape. With `activateChildren` a copy is lent out with all that is below it
  /// switched on. Copies that are free lie below the parent.
  GameObjectPool(std::string name, engine::SceneObject* prefab, int preloadCount, InitializeFunc initFunc,
                 bool activateChildren, engine::SceneObject* parent);

  /// A copy at that place of the world; none if the template is gone.
  engine::SceneObject* Spawn(engine::Vector3 position, engine::Quaternion rotation);
  /// Takes a copy back. Gives false if it is free already.
  bool UnSpawn(engine::SceneObject& copy);
  /// The same for a PoolCtrl, which may outlive the pool: its copy is destroyed then.
  InitializeFunc UnSpawnFunc();

  void UnSpawnAll();  // all that are switched on
  void PrePopulate(int count);
  /// Destroys all copies, also those in use; now, or at the end of the frame.
  void ClearAll(bool immediately);

  void ForEach(const InitializeFunc& action, bool activeOnly) const;
  const Copies& GetAllObjects() const { return all_; }
  int GetAllCount() const { return static_cast<int>(all_.size()); }
  int GetAvailableCount() const { return static_cast<int>(available_.size()); }
  int GetActiveCount() const { return GetAllCount() - GetAvailableCount(); }

  const std::string& Name() const { return name_; }
  engine::SceneObject* Prefab() const { return prefab_.Get(); }
  void SetPrefab(engine::SceneObject* prefab);  // for new copies

 private:
  void Keep(engine::SceneObject& copy);
  void ForgetDestroyed();
  void Activate(engine::SceneObject& object) const;

  const std::string name_;
  engine::Ref<engine::SceneObject> prefab_, parent_;
  const InitializeFunc init_func_;
  const bool activate_children_;
  Copies all_;
  std::deque<engine::Ref<engine::SceneObject>> available_;  // who came back first is lent out first
};

}  // namespace pelm
