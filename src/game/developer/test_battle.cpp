/*
 * Registers the fields of two developer components by name and brings up the game for a test
 * scene. TestBattle is mere data that its script reads, while TestGame acts when it is created.
 */
#include "game/developer/test_battle.h"

#include "framework/facade/app_facade.h"
#include "game/game_manager.h"

namespace pelm {

void TestBattle::Describe(engine::TypeOf<TestBattle>& type) {
  using Self = TestBattle;
  type.ForScripts()
      .Field<&Self::ShowGroup1>()
      .Field<&Self::ShowDeck1>()
      .Field<&Self::ShowGroup2>()
      .Field<&Self::ShowDeck2>()
      .Field<&Self::NormalSkill>()
      .Field<&Self::SuperSkill>()
      .Field<&Self::MoreHP>()
      .Field<&Self::Config_Type>()
      .Field<&Self::language_Type>()
      .Field<&Self::ShowUI>()
      .Field<&Self::ShowHP>()
      .Field<&Self::Canvas>()
      .Field<&Self::HPPanel>()
      .Field<&Self::HPS>();

  // The player's side. A Pelmora's id and level belong together by their number, as the entries of
  // the two deck lists do by their index.
  type.Field<&Self::SelfTamerID>()
      .Field<&Self::SelfDeckList>()
      .Field<&Self::SelfDeckLevelList>()
      .Field<&Self::SelfPelmoraId1>()
      .Field<&Self::SelfPelmoraId2>()
      .Field<&Self::SelfPelmoraId3>()
      .Field<&Self::SelfPelmoraId4>()
      .Field<&Self::SelfPelmoraLv1>()
      .Field<&Self::SelfPelmoraLv2>()
      .Field<&Self::SelfPelmoraLv3>()
      .Field<&Self::SelfPelmoraLv4>();

  // The enemy's side is built alike but has no deck.
  type.Field<&Self::EnemyTamerID>()
      .Field<&Self::EnemyPelmoraId1>()
      .Field<&Self::EnemyPelmoraId2>()
      .Field<&Self::EnemyPelmoraId3>()
      .Field<&Self::EnemyPelmoraId4>()
      .Field<&Self::EnemyPelmoraLv1>()
      .Field<&Self::EnemyPelmoraLv2>()
      .Field<&Self::EnemyPelmoraLv3>()
      .Field<&Self::EnemyPelmoraLv4>();
}

// The name has to be the one that LuaHelper::GetGameManager looks for. Init begins the loading of
// the resources, and the scripts start after it.
void TestGame::OnCreate() { AppFacade::Instance().AddManager<GameManager>("GameManager").Init(); }

void TestGame::Describe(engine::TypeOf<TestGame>& type) {
  type.Field<&TestGame::Config_Type>().Field<&TestGame::language_Type>();
}

}  // namespace pelm
