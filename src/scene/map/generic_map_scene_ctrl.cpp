/*
 * Passes a map's camera its callbacks, its begin and end, and its bounds; moving the camera is the
 * work of the camera controller. Without CameraCtrl every one of these steps does nothing, so
 * callbacks offered before it is set are dropped, not kept for later.
 */
#include "scene/map/generic_map_scene_ctrl.h"

#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"

namespace pelm {

void GenericMapSceneCtrl::SetRayActions(std::function<void(engine::SceneObject*)> tap,
                                        std::function<void(float, float)> pan) {
  if (!CameraCtrl) return;
  CameraCtrl->OnTapAction = std::move(tap);
  CameraCtrl->OnPanAction = std::move(pan);
}

void GenericMapSceneCtrl::OnEnable() {
  if (CameraCtrl) CameraCtrl->Begin();
}

void GenericMapSceneCtrl::OnDisable() {
  if (CameraCtrl) CameraCtrl->End();
}

void GenericMapSceneCtrl::OnStart() {
  if (!CameraCtrl || !_PointLB || !_PointRT) return;
  const engine::Vector3 near = _PointLB->Position(), far = _PointRT->Position();
  // Height is left out: corners at (-5, 0, -3) and (8, 2, 10) give {-5, -3, 8, 10}.
  CameraCtrl->InitSceneBound({near.x, near.z, far.x, far.z});
}

void GenericMapSceneCtrl::Describe(engine::TypeOf<GenericMapSceneCtrl>& type) {
  type.ForScripts()
      .Method<&GenericMapSceneCtrl::SetRayActions>()
      .Field<&GenericMapSceneCtrl::CameraCtrl>()
      .Field<&GenericMapSceneCtrl::ModelRoot>()
      .Field<&GenericMapSceneCtrl::_PointLB>()
      .Field<&GenericMapSceneCtrl::_PointRT>();
}

}  // namespace pelm
