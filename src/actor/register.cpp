#include "actor/register.h"

#include "actor/audio_ctrl.h"
#include "actor/bubbles/bubble_info.h"
#include "actor/camera/camera_change_handler.h"
#include "actor/camera/gravity_camera_controller.h"
#include "actor/figures.h"
#include "actor/voice_type.h"
#include "engine/type/type_of.h"
#include "script/ui/ui_manager.h"

namespace pelm {

void RegisterActor() {
  engine::Type::Register<BubbleInfo, VoiceType>();
  engine::Type::Register<AudioCtrl, GravityCameraCfg, AdjustCamFovCfg>();  // for scenes
  DescribeFigures();
  UIManager::OnBuilt().Add([] { BubbleInfo::SetUICanvas3DObjShow(true); });
}

}  // namespace pelm
