#pragma once

namespace engine {
class SceneObject;
}

namespace pelm {

/// Stages the battles. There are none yet.
class OrmunBattleEngine {
 public:
  static inline bool IsPause = false;

  // What copies of templates lie below, while they are free. Both survive scene changes.
  static engine::SceneObject& GetActorRoot();
  static engine::SceneObject& GetSkillRoot();
};

}  // namespace pelm
