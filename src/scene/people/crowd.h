#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "actor/doll/player_move_controller.h"
#include "scene/people/scene_doll_base.h"

namespace pelm {

/// A doll of the scene that can walk. One that has its name already is used again, in the new size.
PlayerMoveController& CreateWalker(SceneDollBase& scene, const NewDoll& plan, DollControl::Loaded loaded = {});
/// The figure of somebody who walks. Null before it is there.
engine::SceneObject* ModelOf(PlayerMoveController* walker);

/// People of a scene who have numbers: its players, their pets, those who wait in a level.
class Crowd {
 public:
  explicit Crowd(SceneDollBase& scene) : scene_(scene) {}

  /// Takes the place of whoever had the number.
  PlayerMoveController& Add(int id, const NewDoll& plan, DollControl::Loaded loaded = {});
  /// Acts again and again, by the scene's clock, until that person leaves.
  void Repeat(int id, float delay, float interval, std::function<void()> act);
  /// Sends that person somewhere else every 5 to 10 seconds, beginning after the delay.
  void LetWander(int id, float delay, std::function<std::optional<engine::Vector3>()> choose);

  // These are null if nobody has that number.
  PlayerMoveController* Find(int id) const;
  DollControl* DollOf(int id) const;
  std::vector<int> Ids() const;

  /// Returns false if that person doesn't set out. They may be there already.
  bool Send(int id, engine::Vector3 target);

  void Remove(int id, bool delayed = false);  // delayed: the name stays for another second
  void Clear();
  void Forget(int id);  // stays in the scene, but has no number any more

 private:
  struct Person {
    engine::Ref<PlayerMoveController> walker;
    std::string doll;
    std::vector<TimerMgr::TimerPtr> timers;
  };

  SceneDollBase& scene_;
  std::map<int, Person> people_;
};

}  // namespace pelm
