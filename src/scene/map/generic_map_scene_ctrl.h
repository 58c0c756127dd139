#pragma once

#include <memory>

#include "actor/camera/control/map_camera_ctrl.h"
#include "engine/object/behaviour.h"

namespace pelm {

/// A scene that is a map: fingers push its camera about between two corners.
class GenericMapSceneCtrl : public engine::Behaviour {
 public:
  std::shared_ptr<MapCameraCtrl> CameraCtrl;
  engine::Ref<engine::SceneObject> ModelRoot;  // for scripts, which put models below it

  /// What a tap on something does, and a push by so many metres.
  void SetRayActions(std::function<void(engine::SceneObject*)> tap, std::function<void(float, float)> pan);

  static void Describe(engine::TypeOf<GenericMapSceneCtrl>& type);

 private:
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;

  engine::Ref<engine::SceneObject> _PointLB, _PointRT;  // the corners: left and near, right and far
};

}  // namespace pelm
