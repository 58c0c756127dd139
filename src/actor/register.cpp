#include "actor/register.h"

#include "actor/bubbles/bubble_info.h"
#include "actor/camera/camera_module.h"
#include "actor/camera/reset_camera_transform.h"
#include "actor/camera/sub_camera.h"
#include "actor/doll/player_move_controller.h"
#include "actor/figure/audio_ctrl.h"
#include "actor/figure/figures.h"
#include "actor/panel/rt_camera_ctrl.h"
#include "engine/scene/layers.h"
#include "script/ui/ui_manager.h"

namespace pelm {

/// What cameras and shadows tell figures by. Scenes and templates know the layers by name.
static void NameLayers() {
  int layer = 10;
  for (const char* name : {"Character", "ShadowCaster", "UIRT", "SceneObstacle", "EffectSkill"}) {
    engine::The<engine::Layers>().Name(layer++, name);
  }
}

void RegisterActor() {
  NameLayers();
  engine::Type::Register<AnimType, RootType, VoiceType, AnimationCtrl, OrmunActorCtrl, PlayerMoveController>();
  engine::Type::Register<BubbleInfo, CameraModule, RTCameraCtrl>();
  engine::Type::Register<AudioCtrl, GravityCameraCfg, AdjustCamFovCfg, ResetCameraTransform, SubCamera>();  // for scenes
  DescribeFigures();
  UIManager::OnBuilt().Add([] { BubbleInfo::SetUICanvas3DObjShow(true); });
}

}  // namespace pelm
