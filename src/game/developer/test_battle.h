#pragma once

#include <string>
#include <vector>

#include "engine/object/behaviour.h"
#include "engine/object/scene_object.h"

namespace pelm {

/// For developers: what a battle to try is made of. Its script reads it.
class TestBattle : public engine::Component {
 public:
  bool ShowGroup1 = false, ShowDeck1 = false, ShowGroup2 = false, ShowDeck2 = false;
  int SelfTamerID = 0;
  std::vector<int> SelfDeckList{1, 2, 3, 4, 5, 6, 7, 8}, SelfDeckLevelList{1, 1, 1, 1, 1, 1, 1, 1};
  int SelfPelmoraId1 = 101, SelfPelmoraId2 = 0, SelfPelmoraId3 = 0, SelfPelmoraId4 = 0;
  int SelfPelmoraLv1 = 1, SelfPelmoraLv2 = 1, SelfPelmoraLv3 = 1, SelfPelmoraLv4 = 1;
  int EnemyTamerID = 0;
  int EnemyPelmoraId1 = 101, EnemyPelmoraId2 = 0, EnemyPelmoraId3 = 0, EnemyPelmoraId4 = 0;
  int EnemyPelmoraLv1 = 1, EnemyPelmoraLv2 = 1, EnemyPelmoraLv3 = 1, EnemyPelmoraLv4 = 1;
  bool NormalSkill = true, SuperSkill = true;
  int MoreHP = 1;
  std::string Config_Type = "main", language_Type = "cn";
  bool ShowUI = false, ShowHP = false;
  engine::Ref<engine::SceneObject> Canvas, HPPanel;
  std::vector<engine::Ref<engine::Component>> HPS;  // HpBarFollow3DGameObject

  static void Describe(engine::TypeOf<TestBattle>& type);
};

/// For developers: brings the game up in a scene of its own.
class TestGame : public engine::Behaviour {
 public:
  std::string Config_Type = "main", language_Type = "cn";

  static void Describe(engine::TypeOf<TestGame>& type);

 private:
  void OnCreate() override;
};

}  // namespace pelm
