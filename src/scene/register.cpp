/*
 * Makes the scene classes known to the engine's types in one call, and describes DungeonMapPect to
 * scripts. Registration names each class as a template argument, so its header has to be included
 * here.
 */
#include "scene/register.h"

#include "engine/type/type_of.h"
#include "scene/adventure/adventure_level_ctrl.h"
#include "scene/adventure/node_range.h"
#include "scene/guild/game_guild_scene_control.h"
#include "scene/home/game_home_scene_control.h"
#include "scene/isle/isle_draw_gizmos_view.h"
#include "scene/isle/isle_of_conquest_scene_control.h"
#include "scene/isle/sphere_behaviour.h"
#include "scene/isle/ui_isle_ctrl.h"
#include "scene/map/adv_challenge_ctrl.h"
#include "scene/map/adventure_map_ctrl.h"
#include "scene/map/dungeon_map_pect.h"
#include "scene/map/generic_map_scene_ctrl.h"
#include "scene/people/scene_char_ctrl.h"
#include "scene/scenery/area_effect_config_obj.h"
#include "scene/scenery/bg_trigger.h"
#include "scene/scenery/disable_go.h"
#include "scene/scenery/rotate.h"
#include "scene/scheduler/scene_scheduler_native.h"
#include "scene/town/game_town_scene_control.h"

namespace pelm {

void DungeonMapPect::Describe(engine::TypeOf<DungeonMapPect>& type) {
  // Scripts get the stored field and, under a second name, what the getter returns. No method of
  // the class sets the number, so it is -1 until it is written by way of this description. Naming
  // the private field is allowed because Describe is a member.
  type.ForScripts().Field("m_AreaPect", &DungeonMapPect::m_AreaPect).Computed("AreaPect", &DungeonMapPect::AreaPect);
}

// Call this before anything looks these classes up by name. A new class of this kind needs an
// entry in one of the lists.
void RegisterScene() {
  engine::Type::Register<SceneSchedulerNative, SceneDollBase, SceneCharCtrl, GenericMapSceneCtrl, DungeonMapPect,
                         NodeRange>();
  engine::Type::Register<GameHomeSceneControl, GameGuildSceneControl, GameTownSceneControl, AdventureLevelCtrl,
                         AdventureMapCtrl, AdvChallengeCtrl, IsleOfConquestSceneControl, UIIsleCtrl>();
  engine::Type::Register<BgTrigger, Rotate, DisableGo, AreaEffectConfigObj, SphereBehaviour,
                         IsleDrawGizmosView>();  // for scenes
}

}  // namespace pelm
