#pragma once

#include <memory>
#include <vector>

#include "assets/pools/pool_ctrl.h"
#include "engine/math/math.h"
#include "engine/type/ref.h"
#include "framework/timers/timer_mgr.h"

namespace engine {
class SceneObject;
}

namespace pelm {

class GameTownSceneControl;
class HeadLookCameraConfig;
class PlayerMoveController;

/// Chooses what the town's camera looks at: the player, the area that they are in, or a building that they have walked
/// to. The same areas set their scenery moving.
class TownViews {
 public:
  explicit TownViews(GameTownSceneControl& town) : town_(town) {}

  void Follow(PlayerMoveController& player);  // the own one, from now on
  void ResetTarget();                         // to the player, if they are in no area
  void LeaveAreas();                          // the player has left the town
  /// That of the area that the player is in, or of the highest level if there are several. Null in no area.
  std::shared_ptr<HeadLookCameraConfig> AreaView() const;

  void ShowMarker(engine::Vector3 position);  // where the player wants to go
  void HideMarker();

 private:
  void Look(engine::SceneObject& target, std::shared_ptr<HeadLookCameraConfig> view = {});
  void LookAtPlayer();
  void Enter(engine::SceneObject& area);
  void Leave(engine::SceneObject& area, bool immediately = false);
  void Arrive(engine::SceneObject* target);

  GameTownSceneControl& town_;
  struct Area {
    engine::Ref<engine::SceneObject> object;
    std::vector<TimerMgr::TimerPtr> starts;  // of its scenery
  };
  std::vector<Area> areas_;  // that the player is in
  Lent<PoolCtrl> marker_;
};

}  // namespace pelm
