#include "battle/register.h"

#include "battle/camera/battle_camera.h"
#include "battle/hp_bar_follow.h"
#include "battle/ormun_battle_engine.h"
#include "battle/ormun_battle_formation.h"
#include "battle/timeline/steps/camera_steps.h"
#include "battle/timeline/steps/effect_steps.h"
#include "battle/timeline/steps/figure_steps.h"
#include "battle/timeline/steps/hide_steps.h"
#include "battle/timeline/steps/move_steps.h"
#include "engine/type/type_of.h"

namespace pelm {

using engine::Type;

static void RegisterTimelines() {
  Type::Register<OrmunBattleEngine, OrmunBattleFormation, OrmunBattleVersion, BattleCamera, CamCfg>();
  Type::Register<OrmunCmtTimeLineCtrl, PlayTimeLineMode, CameraAnimMode>();
  Type::Register<OrmunCmtAnimation, OrmunCmtPauseAnimation, OrmunCmtAudio, EvolutionMaterial,
                 OrmunCmtEvolutionMaterial>();
  Type::Register<OrmunCmtMove, OrmunCmtReturn, OrmunCmtRotate, OrmunCmtTurnTo, OrmunCmtTimeScale>();
  Type::Register<OrmunCmtEffectOnNode, OrmunCmtEffectOnPos, OrmunCmtUIEffect, OrmunCmtTrack>();
  Type::Register<OrmunCmtHidePelmoras, OrmunCmtHideScene>();
  Type::Register<OrmunCmtCameraAnim, OrmunCmtCameraFocus, OrmunCmtCameraNearFar, OrmunCmtCameraRotate,
                 OrmunCmtCameraScale, OrmunCmtCameraShake, OrmunCmtCameraFollow>();

  FigureTimeline::player = [](const std::string& name, engine::SceneObject& figure) {
    return OrmunBattleEngine::PlayTimeLine(name, &figure, &figure, PlayTimeLineMode::DUNGEON_MODE);
  };
}

void RegisterBattle() {
  RegisterTimelines();
  Type::Register<HPBarFollow>();
}

}  // namespace pelm
