#pragma once

#include <memory>

#include "engine/input/gesture.h"
#include "engine/type/callable.h"
#include "engine/type/table.h"
#include "scene/map/adventure_map_ctrl.h"

namespace pelm {

class LerpMoveCamera;

/// The bosses on the map of the world: while they are shown, the camera can go to one of them and back.
class AdvChallengeCtrl : public engine::Behaviour {
 public:
  void Focus(int boss, bool immediately);
  void Back();                   // to the map, which then has the camera again
  void Reset();                  // also forgets the script
  void EnableCtrl(bool enable);  // shows the bosses instead of the map's own places
  engine::SceneObject* GetBossAnchor(int boss) const;

  engine::Table LuaSelf;
  engine::Callable TapAction;  // called with it and the name of a boss

  static void Describe(engine::TypeOf<AdvChallengeCtrl>& type);

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void Tap(const engine::TapGesture& tap);
  void Arrive();

  engine::Ref<AdventureMapCtrl> m_kMapCtrl;
  engine::Ref<engine::SceneObject> m_kMapFuncEnter, m_kBossAnchors;
  engine::Ref<LerpMoveCamera> m_kCamLerp;

  std::shared_ptr<engine::TapGesture> tap_;
  bool is_going_back_ = false;
  std::optional<AdventureMapCtrl::Pose> before_;  // it went to a boss
};

}  // namespace pelm
