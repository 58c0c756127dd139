#pragma once

#include <memory>
#include <vector>

#include "actor/camera/control/head_look_camera_config.h"
#include "engine/object/behaviour.h"
#include "render/started_sound.h"

namespace pelm {

class BezierCurve;

/// The view that belongs to an object of the scene, with the curve that the camera slides along, and a sound.
///
/// The curve stands on the child "CurveRoot".
class HeadLookCameraConfigObj : public engine::Behaviour {
 public:
  std::shared_ptr<HeadLookCameraConfig> m_Config = std::make_shared<HeadLookCameraConfig>();
  bool m_IsSetConfigToTarget = true;  // the camera takes this view when the player gets here

  bool HasCurve() const { return m_Config->m_HasCurve; }
  void SetHasCurve(bool has_curve);  // makes a plain one if there is none, or removes it
  BezierCurve* Curve() const { return curve_.Get(); }
  engine::SceneObject& CurveRootObj();

  // A place and its first handle in turn.
  void LerpToNewCurve(const std::vector<engine::Vector3>& points, float part);  // only if it has as many
  void LoadToCurve(const std::vector<engine::Vector3>& points);

  void PlaySound();
  void StopSound();

  static void Describe(engine::TypeOf<HeadLookCameraConfigObj>& type);

 private:
  void OnCreate() override;
  bool CanTake(const std::vector<engine::Vector3>& points) const;
  void AddPoints(const std::vector<engine::Vector3>& points);

  engine::Ref<engine::SceneObject> root_;
  engine::Ref<BezierCurve> curve_;
  StartedSound sound_;
};

}  // namespace pelm
