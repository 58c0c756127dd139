#pragma once

#include <functional>
#include <optional>
#include <string>

#include "scene/adventure/level_camera.h"
#include "scene/adventure/level_nodes.h"
#include "scene/people/scene_doll_base.h"
#include "scene/touch/scene_touch.h"

namespace pelm {

/// A level of an adventure: the player and their pet, people and monsters that wait there, and a camera at the side.
class AdventureLevelCtrl : public SceneDollBase {
 public:
  AdventureLevelCtrl();

  struct Person {
    std::string model;
    int scale = 100;  // in percent
    int id = 0;
    engine::Vector3 position{0, 0, 0};  // of a pet: its master's
    bool casts_shadow = false;
  };
  void CreateOwnPlayer(const Person& player);
  void CreatePet(const Person& pet);  // there must be a player
  PlayerMoveController* OwnPlayer() const { return player_.Get(); }
  void ResetAll();  // nobody is here any more

  /// Tells the script what the player comes upon, and what comes upon the player.
  void TellEntered(engine::SceneObject& what) const;
  void DelayCallLuaFunction(float delay, std::function<void()> callback);
  /// Somewhere to stand, at most half of the range away.
  static std::optional<engine::Vector3> RandomPoint(engine::Vector3 centre, float range);

  // ---- What the scene sets.
  engine::Ref<engine::SceneObject> SceneObj, PlayerRoot, EventRoot;

  // ---- What scripts find.
  engine::Ref<engine::SceneObject> PlayerMoveObj, PlayerPetMoveObj, PlayerModelObj, PlayerPetModelObj;

  // ---- What scripts set, for everybody who is created from now on.
  float PlayerMoveSpeed = 8, PetMoveSpeed = 8.5f, PlayerMoveAcceleration = 1000, PlayerMoveAniSpeed = 1;
  bool MoveIsUseTimeDelta = false, PetMoveIsUseTimeDelta = false, IsPetUseJoystickMode = false;
  float MoveDisPerFrame = 0.02f, PetMoveDisPerFrame = 0.02f;
  float OffsetOfDesAndMaster = 1, OffsetOfPetAndMaster = 3;  // metres that they keep
  float NpcForwardHalfAngle = 60;
  bool IsCanJoyStickUntilAutoGoto = true;
  float NodeMoveSpeed = 8, NodeMoveAcceleration = 1000;

  static void Describe(engine::TypeOf<AdventureLevelCtrl>& type);

 private:
  void OnEnable() override { touch_.Begin(); }
  void OnDisable() override { ResetAll(); }
  void Update() override;

  void PlayerLoaded(DollControl& doll, bool castsShadow);
  OrmunActorCtrl* ActorOf(PlayerMoveController* walker) const;

  static void DescribePeople(engine::TypeOf<AdventureLevelCtrl>& type);
  static void DescribeNodes(engine::TypeOf<AdventureLevelCtrl>& type);
  static void DescribeCamera(engine::TypeOf<AdventureLevelCtrl>& type);

  engine::Ref<PlayerMoveController> player_, pet_;
  LevelNodes nodes_{*this};
  LevelCamera camera_;
  SceneTouch touch_;
  TimerMgr calls_;
  std::function<void(engine::SceneObject*)> entered_, left_, tapped_;
  std::function<void(engine::SceneObject*, bool isInFront)> stays_;
  engine::Callable PanLeftCallback;  // scripts keep something there
};

}  // namespace pelm
