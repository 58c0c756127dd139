#pragma once

#include <memory>
#include <vector>

#include "assets/pools/pool_ctrl.h"
#include "engine/math/math.h"

namespace engine {
class Collider;
class SceneObject;
}

namespace pelm {

class GameTownSceneControl;
class HeadLookCameraConfig;
class PlayerMoveController;

/// Chooses what the town's camera looks at: the player, the area that he is in, or a building that he has walked to.
/// The same areas set their scenery moving.
class TownViews {
 public:
  explicit TownViews(GameTownSceneControl& town) : town_(town) {}

  void Follow(PlayerMoveController& player);  // the own one, from now on
  void ResetTarget();                         // to the player, if he is in no area

  void ShowMarker(engine::Vector3 position);  // where the player wants to go
  void HideMarker();

 private:
  void Look(engine::SceneObject& target, std::shared_ptr<HeadLookCameraConfig> view = {});
  void LookAtPlayer();
  void Enter(engine::Collider& area);
  void Leave(engine::Collider& area);
  void Arrive(engine::SceneObject* target);

  GameTownSceneControl& town_;
  std::vector<std::shared_ptr<HeadLookCameraConfig>> areas_;  // that he is in, the highest level first
  Lent<PoolCtrl> marker_;
};

}  // namespace pelm
