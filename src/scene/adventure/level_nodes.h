#pragma once

#include <functional>
#include <map>
#include <string>

#include "actor/doll/player_move_controller.h"
#include "actor/figure/anim_type.h"

namespace pelm {

class AdventureLevelCtrl;

/// Who waits in a level: people and monsters, each at a number that scripts choose.
class LevelNodes {
 public:
  explicit LevelNodes(AdventureLevelCtrl& level) : level_(level) {}

  using Loaded = std::function<void(int node, engine::SceneObject* model, engine::SceneObject* doll)>;
  struct Plan {
    std::string model;
    int scale = 100;  // in percent
    int node = 0;
    bool walks = false;
  };
  void Load(const Plan& plan, const engine::SceneObject& anchor, Loaded loaded);
  void ChangeModel(const Plan& plan, Loaded loaded);
  void Remove(int node);
  void Die(int node, bool isBox, const std::function<void(int)>& dead);
  void Clear();

  PlayerMoveController* Find(int node) const;  // none if nobody is there
  DollControl* DollOf(int node) const;
  void ShowAllBut(int node, bool show);

  /// What one does where it arrives.
  enum class Arrival { Idle, Nothing, Attack };
  void SetArrival(int node, Arrival arrival);
  void Attack(int node);  // tells the script, as if the player had come upon it

  void Wander(int node, engine::Vector3 centre, float range);

 private:
  AdventureLevelCtrl& level_;
  std::map<int, engine::Ref<PlayerMoveController>> nodes_;
};

}  // namespace pelm
