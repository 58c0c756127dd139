#pragma once

#include "actor/camera/offset_cfg.h"
#include "engine/object/behaviour.h"
#include "engine/object/scene_object.h"

namespace pelm {

/// On a node that the battle camera looks at: how it does.
class CamCfg : public engine::Component {
 public:
  engine::Vector3 offset_config{0, 0, 0};  // these are as in offset_cfg
  float vectorSmooth = 0.6f;
  float rotationSmooth = 8;

  static void Describe(engine::TypeOf<CamCfg>& type);
};

/// Leads the battle's camera: it glides to where it sees the present node well, and turns to it.
///
/// While a step of a timeline has the camera, this is disabled; see CameraLoan.
class BattleCamera : public engine::Behaviour {
 public:
  offset_cfg PelmoraDefaultOffset_;    // for nodes that don't say how
  offset_cfg PelmoraEvolutionOffset_;  // for a pelmora that evolves
  engine::Vector3 PlayerTargetOffset{0, 0, 0};

  void CameraLook(engine::SceneObject& node, bool evolution, bool immediate);

  static void Describe(engine::TypeOf<BattleCamera>& type);

 private:
  struct View {
    engine::Vector3 from, to;
  };
  View Wanted() const;
  void LateUpdate() override;

  engine::Ref<engine::SceneObject> node_;
  offset_cfg look_;
  engine::Vector3 target_offset_{0, 0, 0}, velocity_{0, 0, 0};
};

}  // namespace pelm
