#pragma once

#include <optional>
#include <string>

#include "assets/held_template.h"
#include "assets/pools/game_object_pool.h"
#include "engine/navigation/agent.h"
#include "engine/object/behaviour.h"
#include "engine/object/scene_object.h"

namespace pelm {

/// Lays a trail of arrows on the ground, from the player's character in the town to where they are to go.
class TutorialNav : public engine::Behaviour {
 public:
  static TutorialNav* Instance();

  /// From now on the trail follows them. The name is that of the arrow's template.
  void SetTarget(const std::string& arrow, engine::SceneObject* target);
  void Hide();

  float Distance = 1.5f;   // metres between two arrows; above 0
  float ArrowHeight = -1;  // of all arrows in the world; below 0 they lie on the way

  static void Describe(engine::TypeOf<TutorialNav>& type);

 private:
  void Update() override;
  void OnDisable() override;
  void Lay();
  void LayTo(engine::Vector3 from, engine::Vector3 to);

  engine::Ref<engine::SceneObject> _target;
  engine::Ref<engine::Agent> walker_;
  engine::Vector3 seen_at_{0, 0, 0};
  std::string arrow_;
  std::optional<HeldTemplate> load_;
  bool is_loading_ = false;
  engine::Ref<GameObjectPool> arrows_;  // null if they can't be read, or the game has cleared its pools since
};

/// Keeps its object turned to somebody, but never tilted.
class TutorialLookAt : public engine::Behaviour {
 public:
  engine::Ref<engine::SceneObject> Target;

  void LookAt(const std::string& name);
  void StopLookAt() { Target = nullptr, is_looking_ = false; }
  void ResetTransform();

  static void Describe(engine::TypeOf<TutorialLookAt>& type);

 private:
  void Update() override;

  bool is_looking_ = false;
};

}  // namespace pelm
