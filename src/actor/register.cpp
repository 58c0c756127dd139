/*
 * Makes the types of the actor folder known to the engine and names the layers they use.
 * RegisterActor is the single entry point: it names the layers, registers the types in groups,
 * adds the functions for figures and hooks the bubbles to the building of the interface.
 */
#include "actor/register.h"

#include "actor/actor.h"
#include "actor/bubbles/bubble_info.h"
#include "actor/camera/adjust_split_camera.h"
#include "actor/camera/camera_depth_mode.h"
#include "actor/camera/camera_module.h"
#include "actor/camera/camera_preview.h"
#include "actor/camera/control/head_look_camera.h"
#include "actor/camera/control/lerp_move_camera.h"
#include "actor/camera/control/map_camera_ctrl.h"
#include "actor/camera/control/touch_camera.h"
#include "actor/camera/reset_camera_transform.h"
#include "actor/camera/sub_camera.h"
#include "actor/doll/player_move_controller.h"
#include "actor/doll/rt_camera_ctrl.h"
#include "actor/figure/audio_ctrl.h"
#include "actor/figure/figures.h"
#include "actor/figure/role_expression_ctrl.h"
#include "actor/panel/no_draw_block.h"
#include "actor/panel/pelmora_rotate_controller.h"
#include "actor/panel/show_character_model.h"
#include "actor/panel/show_ui_model.h"
#include "actor/panel/smooth_translate_sort_obj.h"
#include "engine/object/layers.h"
#include "script/ui/ui_manager.h"

namespace pelm {

/// What cameras and shadows tell figures by. Scenes and templates know the layers by name.
static void NameLayers() {
  // Numbers follow the order of the list, from 10 for Character to 14 for EffectSkill. A name put
  // in the middle would shift those behind it, so new ones belong at the end.
  int layer = 10;
  for (const char* name : {"Character", "ShadowCaster", "UIRT", "SceneObstacle", "EffectSkill"}) {
    engine::The<engine::Layers>().Name(layer++, name);
  }
}

void RegisterActor() {
  using engine::Type;
  NameLayers();
  // A type with a Describe function, such as VoiceType, defines there which names scripts see.
  Type::Register<AnimType, RootType, VoiceType, AnimationCtrl, OrmunActorCtrl, PlayerMoveController, LuaActor>();
  Type::Register<CameraModule, HeadLookCameraConfig, HeadLookCameraConfigObj, MapCameraCtrl, LerpMoveCamera>();
  Type::Register<BubbleInfo, ShowUIModel, ShowCharacterModel, RTCameraCtrl, PelmoraRotateController, CameraPreview,
                 SmoothTranslateSortObj, NoDrawBlock>();
  // For scenes and templates.
  Type::Register<AudioCtrl, RoleExpressionCtrl, GravityCameraCfg, AdjustCamFovCfg, AdjustSplitCamera,
                 ResetCameraTransform, CameraDepthMode, SubCamera, HeadLookCamera, TouchCamera>();
  DescribeFigures();
  // Only stored here and run when the interface is built, as the canvas for bubbles can't be shown
  // before.
  UIManager::OnBuilt().Add([] { BubbleInfo::SetUICanvas3DObjShow(true); });
}

}  // namespace pelm
