/*
 * Drives an adventure level, mostly through CallMethod by the names of its methods, on a small
 * beach where the player's figure is already loaded. Loading and walking take time, so the tests
 * let frames or seconds pass before they look at positions. Callbacks made by Tells write into
 * told in the order of their calls, which is how meetings and taps are checked.
 */
#include "scene/adventure/adventure_level_ctrl.h"

#include <gmock/gmock.h>

#include "actor/camera/camera_module.h"
#include "engine/navigation/ground.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/type/type_of.h"
#include "tests/actor/figures.h"
#include "tests/support/finger.h"

namespace {

using engine::SceneObject;
using engine::ToValue;
using engine::Value;
using engine::Vector3;

/// A beach of 60 by 20 metres, seen from the side.
class Level : public tests::Figures {
 protected:
  Level() {
    SceneObject& beach = Make("Beach");
    beach.Add<engine::Ground>();
    SceneObject& sand = Make("Sand", &beach);
    // One metre thick and centred at -0.5, so the surface of the sand is at height 0.
    sand.SetPosition({0, -0.5f, 0});
    sand.Add<engine::BoxCollider>().SetSize({60, 1, 20});
    level.PlayerRoot = Make("Players");
    level.EventRoot = Make("Events");
    Frames(2);
    Call("SetEventRangeFunc", {Tells("meets"), Tells("leaves"), Value()});
    Call("InitLevel");
    Call("ResetCameraPos", {Vector3(0)});
    level.CreateOwnPlayer({.model = "Mira", .id = 1});
    FinishLoading();
    Frames(2);
    for (const char* part : {"door_201", "cut_screen"}) ExpectLogged(part);  // of the screen switch
  }
  // The callbacks write into told, which is destroyed before the base classes are, so none may be
  // left that could still be called.
  ~Level() override { Call("SetEventRangeFunc", {Value(), Value(), Value()}); }
  Value Call(const char* method, std::vector<Value> arguments = {}) {
    return engine::CallMethod(level, method, arguments);
  }
  Value Tells(const std::string& what) {
    return ToValue(engine::Callable([this, what](SceneObject* object) { told += what + " " + object->name + ", "; }));
  }
  void LoadNode(int node, Vector3 place) {
    SceneObject& anchor = Make("Anchor");
    anchor.SetPosition(place);
    Call("LoadNode", {"Mira", 100, &anchor, node, false, true, Value()});
    FinishLoading();
    Frames(2);
  }
  // Null if the level knows no such node.
  SceneObject* Node(int node) { return dynamic_cast<SceneObject*>(Call("GetNodeObj", {node}).IfObject()); }

  pelm::AdventureLevelCtrl& level = Make("Level").Add<pelm::AdventureLevelCtrl>();
  std::string told;
};

TEST_F(Level, IsSeenFromTheSideUpToItsEnds) {
  // The camera is 2 ahead of the player, who stands at 0.
  EXPECT_LT(glm::distance(camera.object().Position(), Vector3(2, 5.1f, -17.88f)), 0.05f);
  Call("LetOwnPlayerAutoGoTo", {Vector3(10, 0, 0), Value()});
  Seconds(3);
  EXPECT_NEAR(camera.object().Position().x, level.OwnPlayer()->object().Position().x + 2, 0.1f);
  EXPECT_NEAR(camera.object().Position().z, -17.88f, 0.01f);

  SceneObject& end = Make("End");
  end.SetPosition({26, 0, 0});
  Call("SetCameraPosRightLimitObj", {&end});
  Call("LetOwnPlayerAutoGoTo", {Vector3(22, 0, 0), Value()});
  Seconds(4);
  EXPECT_NEAR(level.OwnPlayer()->object().Position().x, 22, 1.2f);
  const float held = camera.object().Position().x;
  // Without the limit it would be at 22 + 2 = 24.
  EXPECT_LT(held, 22);
  Call("LetOwnPlayerAutoGoTo", {Vector3(0), Value()});
  Seconds(4);
  EXPECT_LT(camera.object().Position().x, held - 5);
}

TEST_F(Level, HasNodesThatCanAttackWanderAndDie) {
  LoadNode(4, {8, 0, 0});
  LoadNode(4, {6, 0, 0});
  ASSERT_TRUE(Node(4));
  EXPECT_NEAR(Node(4)->Position().x, 6, 0.1f) << "the second took the place of the first";
  Call("LetNodeStartMonsterEvent", {4});
  EXPECT_EQ(*Call("NodeMonsterMoveToPlayer", {4}).IfList()->front().If<bool>(), true);
  Seconds(2);
  EXPECT_THAT(told, testing::HasSubstr("meets Collider"));
  Call("NodeMonsterMoveToPlayer", {9});
  ExpectLogged("NodeMonsterMoveToPlayer can't find 9");

  const Vector3 before = Node(4)->Position();
  Call("LetNpcRandomWalk", {4, Vector3(0), 8.0f});
  Seconds(2);
  EXPECT_GT(glm::distance(Node(4)->Position(), before), 0.5f);

  pelm::ResourceManager::LoadPrefabAsyncAndCreatePool("BCommon_Die_01");
  FinishLoading();
  int dead = 0;
  // The callback must run within the call and after the node is taken out: -1 would mean that
  // GetNodeObj still found it.
  Call("NodeDie", {4, false, ToValue(engine::Callable([&](int node) { dead = Node(node) ? -1 : node; }))});
  EXPECT_EQ(dead, 4);
  Seconds(4);
}

TEST_F(Level, LetsItsPlayerWalkAgainWhenHeIsMadeAnew) {
  // The constructor has already made a player, whom this one replaces. The scale is in percent, so
  // 150 becomes 1.5.
  level.CreateOwnPlayer({.model = "Mira", .scale = 150, .id = 1});
  EXPECT_EQ(level.PlayerMoveObj->LocalScale(), Vector3(1.5f));
  level.CreatePet({.model = "Post", .id = 7});
  level.CreatePet({.model = "Post", .id = 7});
  FinishLoading();
  Frames(2);
  Call("LetOwnPlayerAutoGoTo", {Vector3(12, 0, 0), Value()});
  // Turned off his way in the middle of the walk, he must turn back towards +x.
  level.PlayerMoveObj->SetEuler(engine::kZero);  // as around a corner
  Seconds(4);
  EXPECT_NEAR(level.PlayerMoveObj->Position().x, 12, 1.2f);
  EXPECT_GT(level.PlayerMoveObj->Forward().x, 0.9f) << "faces the way that he walks";
  EXPECT_NEAR(level.PlayerPetMoveObj->Position().x, 12, 5);

  // Switching the level off must also let go of the figures and of what was loaded for them, for
  // which it gets two frames.
  level.SetEnabled(false);
  Frames(2);
  EXPECT_EQ(level.PlayerRoot->ChildCount(), 0);
  EXPECT_FALSE(IsLoaded("mira"));
}

TEST_F(Level, TellsOfAllThatIsTapped) {
  SceneObject& rock = Make("Rock");
  // It lies between the camera and the sand, so one tap meets the rock first and the sand behind
  // it.
  rock.SetPosition({2, 1, -4});
  rock.Add<engine::BoxCollider>().SetSize({1, 2, 1});
  Call("SetTapCallbackFunc", {Tells("taps")});
  Seconds(0.3f);
  tests::Finger().Tap(engine::Vector2(camera.WorldToScreen({2, 1, -4})));
  EXPECT_THAT(told, testing::StartsWith("taps Rock, taps Sand"));
}

}  // namespace
