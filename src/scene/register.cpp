#include "scene/register.h"

#include "engine/type/type_of.h"
#include "scene/adventure/node_range.h"
#include "scene/map/dungeon_map_pect.h"
#include "scene/map/generic_map_scene_ctrl.h"
#include "scene/people/scene_char_ctrl.h"
#include "scene/scenery/bg_trigger.h"
#include "scene/scenery/disable_go.h"
#include "scene/scenery/rotate.h"
#include "scene/scheduler/scene_scheduler_native.h"

namespace pelm {

void DungeonMapPect::Describe(engine::TypeOf<DungeonMapPect>& type) {
  type.ForScripts().Field("m_AreaPect", &DungeonMapPect::m_AreaPect).Computed("AreaPect", &DungeonMapPect::AreaPect);
}

void RegisterScene() {
  engine::Type::Register<SceneSchedulerNative, SceneDollBase, SceneCharCtrl, GenericMapSceneCtrl, DungeonMapPect,
                         NodeRange>();
  engine::Type::Register<BgTrigger, Rotate, DisableGo>();  // for scenes
}

}  // namespace pelm
