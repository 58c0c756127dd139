#include "actor/register.h"

#include "actor/camera/camera_change_handler.h"
#include "actor/camera/gravity_camera_controller.h"
#include "engine/type/type_of.h"

namespace pelm {

void RegisterActor() {
  engine::Type::Register<GravityCameraCfg, AdjustCamFovCfg>();  // for scenes
}

}  // namespace pelm
