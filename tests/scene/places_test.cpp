/*
 * Sets up home, guild, map and isle controls on the same small square and checks how they deal
 * with one camera, one finger and some static state. Two boxes stand in line before the camera, so
 * that a tap shows which hit a scene reports. Callbacks add to told or to a local string, whose
 * content then proves what was called and what was dropped. Where the map and the boss view hand
 * the camera to each other, the test also breaks off halfway.
 */
#include <gmock/gmock.h>

#include "actor/camera/camera_module.h"
#include "actor/camera/control/head_look_camera.h"
#include "actor/camera/control/lerp_move_camera.h"
#include "actor/figure/ormun_actor_ctrl.h"
#include "engine/base/random.h"
#include "engine/navigation/ground.h"
#include "engine/physics/collider.h"
#include "engine/type/type_of.h"
#include "render/geometry/bezier_curve.h"
#include "render/shadow_projector.h"
#include "scene/guild/game_guild_scene_control.h"
#include "scene/home/game_home_scene_control.h"
#include "scene/isle/isle_draw_gizmos_view.h"
#include "scene/isle/isle_of_conquest_scene_control.h"
#include "scene/map/adv_challenge_ctrl.h"
#include "scene/map/generic_map_scene_ctrl.h"
#include "tests/actor/figures.h"
#include "tests/support/commands.h"
#include "tests/support/finger.h"

namespace {

using engine::SceneObject;
using engine::The;
using engine::ToValue;
using engine::Value;
using engine::Vector3;

class Places : public tests::Figures {
 protected:
  Places() {
    files["Material/MatOverlay.material.json"] = R"({"shader": "UI/Overlay"})";
    camera.object().SetPosition({0, 2, -20});
    SceneObject& square = Make("Square");
    square.Add<engine::Ground>();
    Box("Stones", {0, -0.5f, 0}, {40, 1, 40}, &square);
    Box("Near", {0, 2, -8}, {4, 4, 1});
    Box("Far", {0, 2, 8}, {4, 4, 1});
    Seconds(0.3f);
  }
  SceneObject& Box(const char* name, Vector3 place, Vector3 size, SceneObject* parent = nullptr) {
    SceneObject& box = Make(name, parent);
    box.SetPosition(place);
    box.Add<engine::BoxCollider>().SetSize(size);
    return box;
  }
  static void Set(engine::Object& object, const char* field, const Value& value) {
    engine::SetField(object, field, value);
  }
  void Tap(Vector3 place) {
    tests::Finger().Tap(engine::Vector2(camera.WorldToScreen(place)));
    Seconds(0.3f);
  }
  Value NotesName() {
    return ToValue(engine::Callable([this](std::string name) { told += name + " "; }));
  }
  std::string told;
};

TEST_F(Places, HomeTellsTheNearestThingAndTheGuildTheFarthest) {
  auto& home = Make("Home").Add<pelm::GameHomeSceneControl>();
  Set(home, "GetClickObjFun", NotesName());
  Tap({0, 2, 0});
  EXPECT_EQ(told, "Near ");
  auto& shadows = Make("ShadowProjector").Add<pelm::ShadowProjector>();
  home.CreateHomePlayer("Mira", 100, 1);
  FinishLoading();
  Frames(2);
  EXPECT_EQ(shadows.casters->size(), 1u);
  // ReleaseObj must take the caster out itself, as no frame runs before the check.
  home.ReleaseObj();
  EXPECT_TRUE(shadows.casters->empty());
  // Otherwise home would answer the next tap too, and told would get a second Near.
  home.SetEnabled(false);

  auto& guild = Make("Guild").Add<pelm::GameGuildSceneControl>();
  Set(guild, "GetClickObjFun", NotesName());
  Tap({0, 2, 0});
  EXPECT_EQ(told, "Near Far ");
}

TEST_F(Places, GuildMembersWanderBetweenPlaces) {
  auto& guild = Make("Guild").Add<pelm::GameGuildSceneControl>();
  SceneObject& table = Make("Table");
  table.SetPosition({15, 0, 0});
  Set(guild, "m_OtherHeroRoot", &Make("Members"));
  engine::CallMethod(guild, "SetSceneObjPos", std::vector<Value>{1, &table});
  guild.CreateOtherPlayer({.model = "Mira", .id = 3, .name = "Ada", .wanders = true});
  // Ben doesn't wander and so shows the difference: Ada ends up within 6 of the table at 15, while
  // he stays at -5.
  guild.CreateOtherPlayer({.model = "Mira", .id = 4, .name = "Ben", .position = {-5, 0, 0}, .is_own = true});
  FinishLoading();
  Seconds(20);
  const SceneObject* members = The<engine::Scenes>().FindObject("Members");
  EXPECT_NEAR(members->Find("OtherPlayer_3_doll")->Position().x, 15, 6);
  EXPECT_NEAR(members->Find("OtherPlayer_4_doll")->Position().x, -5, 0.5f);
  guild.Release();
  Frames(2);
  EXPECT_EQ(members->ChildCount(), 0);
}

TEST_F(Places, MapsFollowACurveAndGoToBossesAndBack) {
  auto& curve = Make("Curve").Add<pelm::BezierCurve>();
  // The directions serve as angles here: 10 degrees about the upright axis, the same at both ends
  // and so also halfway.
  for (float x : {0, 100}) curve.AddPointAt({x, 10, 0})._direction = {0, 10, 0};
  SceneObject& island = Make("Morvane");
  auto& map = island.Add<pelm::AdventureMapCtrl>();
  map.IsCanMoveCamera = true;
  map.CurvePect = 0.5f;
  Seconds(3);
  EXPECT_NEAR(camera.object().Position().x, 50, 0.5f);
  EXPECT_TRUE(engine::Near(camera.object().Forward(), engine::FromEuler({0, 10, 0}) * engine::kForward));

  SceneObject& object = Make("Challenge");
  // Inactive while it is put together, so that it is switched on with its fields and anchors in
  // place.
  object.SetActive(false);
  auto& challenge = object.Add<pelm::AdvChallengeCtrl>();
  auto& lerp = object.Add<pelm::LerpMoveCamera>();
  Set(challenge, "m_kMapCtrl", &map);
  Set(challenge, "m_kCamLerp", &lerp);
  // The number after boss_ is what Focus looks for: 2 is found, 5 is not and leaves the map in
  // charge.
  SceneObject& anchor = Make("boss_2", &Make("CameraAnchors", &object));
  anchor.SetPosition({7, 8, 9});
  object.SetActive(true);
  challenge.Focus(5, true);
  EXPECT_TRUE(map.IsEnabled()) << "there is no such boss";
  challenge.Focus(2, true);
  Frames(2);
  EXPECT_TRUE(engine::Near(camera.object().Position(), anchor.Position()));
  EXPECT_FALSE(map.IsEnabled());
  challenge.Back();
  Frames(2);
  // The way back is broken off, and the map must get the camera again although the move hasn't
  // arrived.
  object.SetActive(false);
  EXPECT_TRUE(map.IsEnabled()) << "also if one leaves on the way back";
  object.SetActive(true);
  challenge.Focus(2, true);
  challenge.Back();
  Seconds(20);
  EXPECT_TRUE(map.IsEnabled());
  EXPECT_NEAR(camera.object().Position().x, 50, 0.5f);

  map.InitCallback([this](engine::Table, std::string name) { told += name; }, {});
  Box("Shore", {50, 10, 20}, {8, 8, 1});
  Tap({50, 10, 20});
  EXPECT_EQ(told, "") << "taps are still for the bosses";
  map.EnableTap(true);
  Tap({50, 10, 20});
  EXPECT_EQ(told, "Shore");

  map.SetEnabled(false);
  // Only the challenge goes, while lerp stays. The end of a later move must not switch the map on
  // through a callback left over from Back.
  challenge.DestroyNow();
  Frames(2);
  lerp.MoveTo({50, 10, 0}, engine::FromEuler({0, 10, 0}));
  Seconds(20);
  EXPECT_FALSE(map.IsEnabled()) << "nobody is on the way back any more";
}

TEST_F(Places, IsleShowsDevelopersItsPlaces) {
  SceneObject& isle = Make("Isle");
  Make("Camp@3", &isle).SetPosition({4, 0, 2});
  Make("Rock", &isle);
  isle.Add<pelm::IsleDrawGizmosView>();
  Frames(1);
  for (int i = 0; i < 2; ++i) EXPECT_EQ(tests::Tell("IsleTags"), "");
  ASSERT_EQ(isle.ChildCount(), 4);
  // Children 0 and 1 are Camp@3 and Rock; the first one added after them stands where Camp@3 is.
  EXPECT_EQ(isle.Child(2).Position(), Vector3(4, 0, 2));
  using pelm::IsleDrawGizmosView;
  EXPECT_EQ(IsleDrawGizmosView::LevelOf("Camp@3"), 3);
  for (const char* name : {"Camp", "Camp@x", ""}) EXPECT_EQ(IsleDrawGizmosView::LevelOf(name), 0) << name;
}

TEST_F(Places, IsleHasAZoomOfItsOwn) {
  // A static value, taken by reference to see its changes. The isle starts with 50, remembers the
  // 30 that is set while it is active, and puts back the 70 from outside when it is switched off
  // or destroyed.
  float& zoom = pelm::HeadLookCamera::Patch_DistancePect;
  zoom = 70;
  SceneObject& isle = Make("Isle");
  isle.Add<pelm::IsleOfConquestSceneControl>();
  isle.Add<pelm::HeadLookCamera>();
  EXPECT_EQ(zoom, 50);
  zoom = 30;
  isle.SetActive(false);
  EXPECT_EQ(zoom, 70);
  isle.SetActive(true);
  EXPECT_EQ(zoom, 30);
  isle.Destroy();
  Frames(1);
  EXPECT_EQ(zoom, 70);
}

TEST_F(Places, IsleLetsFiguresWalkAndKeepsTheViewOnIt) {
  SceneObject& object = Make("Isle");
  object.Add<pelm::HeadLookCameraConfigObj>();
  object.Add<pelm::HeadLookCamera>();
  auto& isle = object.Add<pelm::IsleOfConquestSceneControl>();
  Set(isle, "m_dollRoot", &Make("Figures"));
  isle.CreatePlayer("9", "Post", 1, {});
  // Post is sent off before its figure is loaded, so the walk must be kept and shown once the
  // figure appears.
  isle.MovePlayer("9", {50, 0, 0}, {});
  isle.CreatePlayer("3", "Mira", 1, [&](SceneObject*) { isle.MovePlayer("3", {0, 0, -4}, {}); });
  FinishLoading();
  Seconds(0.6f);
  EXPECT_NEAR(The<engine::Scenes>().FindObject("ActorRoot/Mira")->Position().z, -4, 0.01f) << "its figure comes along";
  auto& early = *The<engine::Scenes>().FindObject("ActorRoot/Post")->Get<pelm::OrmunActorCtrl>();
  EXPECT_TRUE(early.Anim().IsPlayingAnim(pelm::AnimType::WALK)) << "it set out before it was there";
  std::string ways;
  isle.MovePlayer("3", {50, 0, 0}, [&] { ways += "first "; });
  Seconds(0.5f);
  // The list holds points as x, y, z in a row: (0, 0, 4), then (0, 0, 8). The new way replaces the
  // first one, whose callback is dropped.
  isle.MovePlayer("3", {0, 0, 4, 0, 0, 8}, [&] { ways += "second "; });
  Seconds(3);
  EXPECT_EQ(ways, "second ");
  const SceneObject* figure = The<engine::Scenes>().FindObject("Figures/3_doll");
  EXPECT_TRUE(engine::Near(figure->Position(), Vector3(0, 0, 8)));
  isle.MovePlayer("3", {0, 0, 4}, [&] { ways += "third "; });
  // Whoever waits for the walk must still hear of it: third is reported by the time the isle is
  // active again, as no frame runs between that and the check.
  object.SetActive(false);  // the player looks at another place
  Seconds(1);
  object.SetActive(true);
  // An unknown figure is logged, yet the callback runs at once, so the caller isn't left waiting.
  isle.MovePlayer("4", {}, [&] { ways += "nobody"; });
  EXPECT_EQ(ways, "second third nobody");
  ExpectLogged("找不到PlayerDoll：4");

  Vector3 pushed{0, 0, 0};
  isle.OnGesturePanCallback = [&](float x, float z) { pushed += Vector3(x, 0, z); };
  tests::Finger().Drag({600, 300}, {200, 300});
  EXPECT_EQ(pushed, engine::kZero) << "it doesn't know its bounds yet";
  isle.MovePlayer("3", {50, 0, 0}, [&] { ways = "too late"; });
  // Unlike switching the isle off, Clear drops the callback of a walk that is under way.
  isle.Clear();
  Seconds(1);
  EXPECT_NE(ways, "too late");
}

TEST_F(Places, IsleLetsFiguresSpeakForAWhile) {
  auto& isle = Make("Isle").Add<pelm::IsleOfConquestSceneControl>();
  Set(isle, "m_dollRoot", &Make("Figures"));
  const auto speaks = [] {
    return The<engine::Scenes>().FindObject("Figures/3_doll")->Get<pelm::BubbleInfo>() != nullptr;
  };
  isle.CreatePlayer("3", "Mira", 1, {});
  isle.ShowPlayerQuickChat("3", "Hello", 3);
  Seconds(2);
  // The second text starts the time anew: after 4 seconds it still shows, though the first would
  // have ended at 3, and after 5.2 it is gone, as 2 + 3 = 5.
  isle.ShowPlayerQuickChat("3", "Still here", 3);
  Seconds(2);
  EXPECT_TRUE(speaks());
  Seconds(1.2f);
  EXPECT_FALSE(speaks());

  isle.ShowPlayerQuickChat("3", "Goodbye", 0);
  isle.ReleaseAll();
  // The same id again before any frame has run: if the new text went to the released figure, it
  // would vanish with it and the new figure would be silent.
  isle.CreatePlayer("3", "Mira", 1, {});
  isle.ShowPlayerQuickChat("3", "I'm new", 0);
  Frames(2);
  EXPECT_TRUE(speaks()) << "it went to the one before";
}

TEST_F(Places, EachCopyOfAMapLooksAndListensForItself) {
  SceneObject& map = Make("Map");
  // The original stays inactive, so it doesn't answer the tap meant for the copies.
  map.SetActive(false);
  auto& control = map.Add<pelm::GenericMapSceneCtrl>();
  control.CameraCtrl = std::make_shared<pelm::MapCameraCtrl>();
  control.CameraCtrl->_headLookObj = map.Add<pelm::HeadLookCameraConfigObj>();
  SceneObject *first = &map.Copy(), *second = &map.Copy();
  for (SceneObject* copy : {first, second}) {
    copy->SetActive(true);
    auto& own = *copy->Get<pelm::GenericMapSceneCtrl>();
    // A copy that merely shared the CameraCtrl pointer would still refer to the original's
    // component.
    EXPECT_EQ(own.CameraCtrl->_headLookObj, copy->Get<pelm::HeadLookCameraConfigObj>());
    own.SetRayActions([this, copy, first](SceneObject*) { told += copy == first ? "first " : "second "; }, {});
  }
  first->SetActive(false);
  Tap({0, 0, 0});
  EXPECT_EQ(told, "second ");
}

}  // namespace
