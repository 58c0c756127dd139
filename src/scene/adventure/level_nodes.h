#pragma once

#include <functional>
#include <string>

#include "scene/people/crowd.h"

namespace pelm {

class AdventureLevelCtrl;

/// Whoever waits in a level: people and monsters, each at a number that scripts choose.
class LevelNodes {
 public:
  explicit LevelNodes(AdventureLevelCtrl& level);

  using Loaded = std::function<void(int node, engine::SceneObject* model, engine::SceneObject* doll)>;
  struct Plan {
    std::string model;
    int scale = 100;  // in percent
    int node = 0;
    bool walks = false;
  };
  void Load(const Plan& plan, const engine::SceneObject& anchor, Loaded loaded);
  void ChangeModel(const Plan& plan, Loaded loaded);
  void Remove(int node) { people_.Remove(node); }
  void Die(int node, bool isBox, const std::function<void(int)>& dead);
  void Clear() { people_.Clear(); }

  // These are null if nobody is there.
  PlayerMoveController* Find(int node) const { return people_.Find(node); }
  DollControl* DollOf(int node) const { return people_.DollOf(node); }
  void ShowAllBut(int node, bool show);

  /// What one does where it arrives.
  enum class Arrival { Idle, Nothing, Attack };
  void SetArrival(int node, Arrival arrival);
  void Attack(int node);  // tells the script, as if the player had come upon it

  void Wander(int node, engine::Vector3 centre, float range);

 private:
  AdventureLevelCtrl& level_;
  Crowd people_;
};

}  // namespace pelm
