#include "battle/ormun_battle_engine.h"

#include "engine/scene/scenes.h"

namespace pelm {

using engine::SceneObject;

static SceneObject& Root(engine::Ref<SceneObject>& known, const char* name) {
  auto& scenes = engine::The<engine::Scenes>();
  if (!known) known = scenes.FindObject(name);
  if (!known) {
    known = scenes.Active().Create(name);
    known->SurviveSceneChanges();
  }
  return *known;
}

SceneObject& OrmunBattleEngine::GetActorRoot() {
  static engine::Ref<SceneObject> root;
  return Root(root, "ActorRoot");
}

SceneObject& OrmunBattleEngine::GetSkillRoot() {
  static engine::Ref<SceneObject> root;
  return Root(root, "SkillRoot");
}

}  // namespace pelm
