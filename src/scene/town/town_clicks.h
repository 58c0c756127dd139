#pragma once

#include <memory>

#include "engine/type/callable.h"
#include "engine/type/table.h"
#include "scene/touch/scene_touch.h"

namespace pelm {

class GameTownSceneControl;

/// What was tapped, as scripts are told. The numbers stand there.
enum class SceneClickObjTypeEnum {
  None,
  Walk,
  PointFunc,
  AreaFunc,
  OwnPlayer,
  OwnPet,
  OtherPlayer,
  OtherPet,
};

/// The functions of the town's script, and the table that each of them gets first.
struct TownScripts {
  engine::Table self;
  engine::Callable clicked, click_ended, stopped, heading, act;

  void Arrived(engine::SceneObject& target) const { stopped(self, &target); }
};

/// Tells the script everything that a tap has met, nearest first: it decides what the player meant. Slides on the right
/// of the screen zoom.
class TownClicks {
 public:
  explicit TownClicks(GameTownSceneControl& town);

  void Begin();
  void End();
  SceneTouch& Touch() { return touch_; }
  const SceneTouch& Touch() const { return touch_; }
  void SetLeastMoves(float drag, float zoom);  // in pixels; in centimetres

 private:
  void Tell(const SceneTouch::Hits& hits);
  void Tell(const engine::RayHit& hit);
  void Zoom(const engine::PanGesture& pan);

  GameTownSceneControl& town_;
  SceneTouch touch_;
  std::shared_ptr<engine::PanGesture> zoom_;
  float least_zoom_ = 0.5f;
};

}  // namespace pelm
