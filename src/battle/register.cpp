/*
 * Makes the battle's types known to the engine's type registry and connects figures to the
 * timeline player. RegisterBattle is the way in: it runs RegisterTimelines first, then adds the
 * types for texts and bars, effects, dialogue, tutorials and cards. A new kind of timeline step
 * has to be added to the lists in RegisterTimelines to be registered with the others.
 */
#include "battle/register.h"

#include "battle/camera/battle_camera.h"
#include "battle/cards/click_hand_card.h"
#include "battle/cards/drag_hand_card.h"
#include "battle/dialogue/dialogue_mgr.h"
#include "battle/dialogue/drama_word_play.h"
#include "battle/effects/effect_player.h"
#include "battle/effects/material_tool.h"
#include "battle/hud/battle_count_down.h"
#include "battle/hud/battle_text_pool_ctrl.h"
#include "battle/hud/hp_bar_follow.h"
#include "battle/hud/hp_bar_follow_3d_game_object.h"
#include "battle/hud/text_hp_value_ctrl.h"
#include "battle/ormun_battle_engine.h"
#include "battle/ormun_battle_formation.h"
#include "battle/timeline/steps/camera_steps.h"
#include "battle/timeline/steps/effect_steps.h"
#include "battle/timeline/steps/figure_steps.h"
#include "battle/timeline/steps/hide_steps.h"
#include "battle/timeline/steps/move_steps.h"
#include "battle/tutorial/tutorial_helper.h"
#include "battle/tutorial/tutorial_nav.h"
#include "engine/type/type_of.h"

namespace pelm {

using engine::Type;

// Besides registering types, this sets the static hook FigureTimeline::player, which stays in
// place for whoever uses it later.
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

  // Lets code that knows only FigureTimeline start a battle timeline by its name. The figure is
  // both owner and target, so steps that measure the way between the two get zero. DUNGEON_MODE
  // leaves the first frame to the clock, instead of playing it inside Initialize. The caller gets
  // null if no timeline has that name.
  FigureTimeline::player = [](const std::string& name, engine::SceneObject& figure) {
    return OrmunBattleEngine::PlayTimeLine(name, &figure, &figure, PlayTimeLineMode::DUNGEON_MODE);
  };
}

void RegisterBattle() {
  RegisterTimelines();
  Type::Register<TextHPValueCtrl, BattleTextPoolCtrl, BattleCountDown, HPBarFollow, HpBarFollow3DGameObject>();
  Type::Register<EffectPlayer, MaterialTool, MaterialHolder>();
  Type::Register<DialogueMgr, DialogueAction, DStepInfo, DramaWordPlay>();
  Type::Register<TutorialHelper, ElementSide, HollowOutMask, TutorialNav, TutorialLookAt>();
  Type::Register<ClickHandCard, DragHandCard, DropHandCard, HighLightHelper, BackPackItemSaleSelect>();
}

}  // namespace pelm
