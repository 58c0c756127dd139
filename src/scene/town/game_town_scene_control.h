#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "scene/people/scene_doll_base.h"
#include "scene/town/town_clicks.h"
#include "scene/town/town_entry.h"
#include "scene/town/town_people.h"
#include "scene/town/town_places.h"
#include "scene/town/town_views.h"

namespace engine {
class Material;
class StateChart;
class StateMachine;
}  // namespace engine

namespace pelm {

class HeadLookCamera;

/// The town, as scripts and its scene see it. What it does is done by its parts.
class GameTownSceneControl : public SceneDollBase {
 public:
  GameTownSceneControl();

  static GameTownSceneControl* GetInst();

  TownPlaces& Places() { return places_; }
  TownPeople& People() { return people_; }
  TownViews& Views() { return views_; }
  TownEntry& Entry() { return entry_; }
  const TownScripts& Scripts() const { return scripts_; }
  HeadLookCamera* Camera() const;  // null if the scene has none

  engine::SceneObject* OwnPlayerObj() const;  // null before the player is there
  DollControl* OwnPlayerDC() const;

  bool CanClick() const { return !clicks_.Touch().ignores_all; }
  void SetCanClick(bool can) { clicks_.Touch().ignores_all = !can; }
  void SyncOwnPlayerPos(engine::Vector3 destination);  // tells the script
  void SetCanHideObjShowState(bool show, bool keepSceneParts, bool canClick);
  void Release();  // everybody goes, and all is as at the start

  // ---- What the scene sets.
  engine::Ref<engine::SceneObject> m_OwnHeroRoot, m_OtherHeroRoot;  // that players and pets stand below
  engine::Ref<engine::SceneObject> m_SceneObjsRoot;
  std::vector<engine::Ref<engine::SceneObject>> m_CabHideSceneRoot;  // what can be hidden
  engine::Ref<engine::StateMachine> m_CameraMoveAnimator, m_HomeDoorAnimator;
  std::shared_ptr<engine::StateChart> m_RuntimeAnimatorController;  // of the flight ahead of a player who leaves home
  std::shared_ptr<engine::Material> hologramMat;

  // ---- What scripts set, for everybody who is created from now on.
  float PlayerMoveSpeed = 8, PlayerMoveAcceleration = 8, PlayerMoveAniSpeed = 1;
  bool MoveIsUseTimeDelta = true;
  float MoveDisPerFrame = 0.02f;
  float OffsetOfDesAndMaster = 1, OffsetOfPetAndMaster = 3;  // metres that the player and pets keep
  float m_fSyncPosTime = 3;  // seconds between two reports of where the player is heading
  bool IsCanJoyStickUntilAutoGoto = true;
  float CheckCameraCanViewLength = 0, CheckCameraCanViewBound = 0.1f;          // for names and words
  float OwnPlayerLeaveHomeDoorOpenTime = 1, OwnPlayerLeaveHomeAniTime = 2.5f;  // seconds
  engine::Callable ClickObjFunc, PanLeftCallback;                              // scripts keep something there

  static void Describe(engine::TypeOf<GameTownSceneControl>& type);

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override { clicks_.End(); }
  void OnDestroy() override { Release(); }

  static void DescribePlaces(engine::TypeOf<GameTownSceneControl>& type);
  static void DescribePeople(engine::TypeOf<GameTownSceneControl>& type);
  static void DescribeWays(engine::TypeOf<GameTownSceneControl>& type);
  static void DescribeTouch(engine::TypeOf<GameTownSceneControl>& type);

  TownPlaces places_;
  TownScripts scripts_;
  TownPeople people_{*this};
  TownViews views_{*this};
  TownEntry entry_{*this};
  TownClicks clicks_{*this};
};

}  // namespace pelm
