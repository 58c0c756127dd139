/*
 * Loads a small town written as text and plays through what happens in it: the player leaving and
 * entering his home, walking, being tapped at, and others coming and going. Calls go to the town
 * by method name, as scripts make them, and their callbacks count up a number or add a word to a
 * string. Loading, walking and flights of the camera need time, so tests let frames or seconds
 * pass before they look at door, camera and figures. Most of them call Enter first, because much
 * of the town works on the player's own figure.
 */
#include <gmock/gmock.h>

#include "actor/camera/camera_module.h"
#include "actor/camera/control/head_look_camera.h"
#include "assets/pools/pool_module.h"
#include "battle/tutorial/tutorial_nav.h"
#include "engine/animation/state_machine.h"
#include "engine/object/scenes.h"
#include "engine/physics/collider.h"
#include "engine/scene/scene_files.h"
#include "engine/type/type_of.h"
#include "framework/game_modules.h"
#include "render/shadow_projector.h"
#include "scene/scenery/area_effect_config_obj.h"
#include "scene/town/game_town_scene_control.h"
#include "script/behaviour/delay_lua_fun.h"
#include "tests/actor/figures.h"
#include "tests/support/finger.h"

namespace {

using engine::SceneObject;
using engine::The;
using engine::Vector3;
using pelm::GameTownSceneControl;

/// A square with the player's home at one end, and somebody who listens to what the town tells.
class Town : public tests::Figures {
 protected:
  // The files have to be in place before the scene is loaded, since it names the charts, and the
  // town can only be asked for after that. Objects refer to one another by path, such as "/Door",
  // so renaming one here breaks the town's fields.
  Town() {
    // DoorOpen leads from Default to the open state and DoorClose leads back. DoorClose has no
    // exit to take in Default, so a door told to close before it has opened doesn't react to it.
    files["door.states.json"] = R"({"states": [
      {"name": "Default", "exits": [{"to": "DoorOpen", "when": {"DoorOpen": true}}]},
      {"name": "DoorOpen", "length": 0.5, "exits": [{"to": "Default", "when": {"DoorClose": true}}]}]})";
    // Two charts for the camera, each with a flight of one second: Camera_02 for the first entry,
    // and Camera_03, from the chart in m_RuntimeAnimatorController, for leaving home.
    files["flight.states.json"] = R"({"states": [
      {"name": "Rest", "exits": [{"to": "Camera_02", "when": {"IsPlay": true}}]},
      {"name": "Camera_02", "length": 1}]})";
    files["leave.states.json"] = R"({"states": [
      {"name": "Rest", "exits": [{"to": "Camera_03", "when": {"IsPlay": true}}]},
      {"name": "Camera_03", "length": 1}]})";
    files["Material/MatOverlay.material.json"] = R"({"shader": "UI/Overlay"})";
    // Stones is 1 high with its centre at -0.5, so its top lies at height 0, where people walk,
    // and it reaches from -30 to 30 both ways. PF_Born at z = -5 is where the player ends up after
    // leaving home.
    files["scenes/Town.scene.json"] = R"([
      {"name": "Square", "Ground": {}, "children": [
        {"name": "Stones", "position": [0, -0.5, 0], "BoxCollider": {"size": [60, 1, 60]}}]},
      {"name": "Town", "HeadLookCamera": {}, "HeadLookCameraConfigObj": {},
       "GameTownSceneControl": {"m_OwnHeroRoot": "/People", "m_OtherHeroRoot": "/People", "m_SceneObjsRoot": "/Places",
         "m_HomeDoorAnimator": "/Door", "m_CameraMoveAnimator": "/Flight", "m_RuntimeAnimatorController": "leave"}},
      {"name": "People"},
      {"name": "Door", "StateMachine": {"chart": "door"}},
      {"name": "Flight", "StateMachine": {"chart": "flight"}},
      {"name": "Places", "children": [
        {"name": "PF_root", "children": [
          {"name": "PF_Born", "position": [0, 0, -5]},
          {"name": "PF_Arena", "position": [10, 0, 0], "BoxCollider": {"size": [2, 4, 2]},
           "HeadLookCameraConfigObj": {"m_Config": {"m_HeadLookCameraType": "Point"}}}]},
        {"name": "Npc_root", "children": [{"name": "Npc_2", "position": [-10, 0, 0]}]},
        {"name": "Other_root", "children": [
          {"name": "Other_Door", "children": [{"name": "Town_Door", "children": [{"name": "Door_Obstacle"}]}]},
          {"name": "Other_Born0", "position": [0, 0, 5]}]}]}
    ])";
    The<engine::SceneFiles>().Load("Town", engine::Scenes::Mode::Additive);
    Frames(2);
    town = GameTownSceneControl::GetInst();
  }

  /// Calls what scripts call.
  engine::Value Call(const char* method, std::vector<engine::Value> arguments = {}) {
    // The method is looked up by its name at run time, so a misspelt name or a wrong argument
    // shows up only when the test runs.
    return engine::CallMethod(*town, method, arguments);
  }
  // Creates the player with the id 27, on which other tests rely. The figure is loaded in the
  // background, so it is there only after the loading and two more frames.
  void Enter() {
    Call("CreateOwnPlayer", {"Mira", 100, 27, "Ada", Vector3(0), false, false, 100});
    FinishLoading();
    Frames(2);
  }
  // Asks for the model, not for the player: at home the player still exists and only the model is
  // switched off. There must be an own player when this is called.
  bool IsShown() const { return pelm::ModelOf(town->People().Own())->IsActive(); }
  static std::string State(const char* machine) {
    return The<engine::Scenes>().FindObject(machine)->Get<engine::StateMachine>()->State();
  }

  GameTownSceneControl* town = nullptr;
};

// Follows one player through the door and back, then breaks off a way out, starts again, and at
// last leaves without a flight. The count done shows that each callback comes once, or not at all
// after a release.
TEST_F(Town, LetsThePlayerOutOfHisHome) {
  Enter();
  int done = 0;
  Call("EnterTownWithFirstEnterTownAni", {engine::ToValue(engine::Callable([&] { ++done; }))});
  EXPECT_FALSE(IsShown());
  EXPECT_FALSE(town->CanClick());
  // After 1.5 seconds the door is open but the player still hidden. He appears 1.2 seconds later,
  // at 2.7, and that is also when the callback comes.
  Seconds(1.5f);
  EXPECT_EQ(State("Door"), "DoorOpen");
  EXPECT_FALSE(IsShown());
  Seconds(1.2f);
  EXPECT_TRUE(IsShown());
  EXPECT_EQ(done, 1);
  EXPECT_TRUE(town->CanClick());
  // The obstacle in the door is off while he walks through and is back once he has arrived;
  // otherwise it would stand in his way.
  EXPECT_FALSE(town->Places().DoorObstacle()->IsActive());
  Seconds(4);
  EXPECT_NEAR(town->OwnPlayerObj()->Position().z, -5, 1.2f);
  EXPECT_TRUE(town->Places().DoorObstacle()->IsActive());
  EXPECT_TRUE(town->People().Own()->IsJoyStickMode);

  Call("TryPlayGoHome", {3.0f, engine::ToValue(engine::Callable([&] { ++done; }))});
  Seconds(3.5f);
  EXPECT_EQ(done, 2);
  EXPECT_FALSE(IsShown());
  EXPECT_EQ(State("Door"), "Default");

  // The town is released 0.2 seconds into the way out. Five seconds are more than the whole way
  // takes, so a callback that was still waiting would have come by then.
  Call("EnterTownWithLeaveHomeAni", {engine::ToValue(engine::Callable([&] { ++done; }))});
  Seconds(0.2f);
  town->Release();
  Seconds(5);
  EXPECT_EQ(done, 2) << "nobody waits any more";
  EXPECT_EQ(State("Door"), "Default");
  EXPECT_EQ(town->OwnPlayerObj(), nullptr);

  // The same town object is used again after its release and must behave as if it were new.
  Enter();
  Call("EnterTownWithFirstEnterTownAni", {engine::ToValue(engine::Callable([&] { ++done; }))});
  Seconds(4);
  EXPECT_EQ(done, 3) << "the camera flies as it did the first time";
  EXPECT_TRUE(IsShown());

  // Without a chart there is nothing to play. The callback must come within two frames all the
  // same, or the script would wait for good.
  town->m_RuntimeAnimatorController = nullptr;
  Call("EnterTownWithLeaveHomeAni", {engine::ToValue(engine::Callable([&] { ++done; }))});
  Frames(2);
  EXPECT_EQ(done, 4) << "there is no flight to wait for";
}

// Changes the player's mind twice at the door. Callbacks add words to one string, so both their
// order and the missing ones can be seen.
TEST_F(Town, LetsThePlayerTurnRoundAtTheDoor) {
  Enter();
  std::string told;
  const auto tell = [&](const char* what) {
    return engine::ToValue(engine::Callable([&told, what] { told += what; }));
  };
  const engine::Value none;
  Call("SetClickObjCallbackLuaFunc", {engine::ToValue(engine::Table::Make()), none, none, tell("arena "), none, none});
  // This walk is given up when the player is sent through the door, so "arena " must not turn up
  // in the string at any point.
  Call("OwnPlayerGotoObj", {The<engine::Scenes>().FindObject("PF_Arena")});
  Call("EnterTownWithLeaveHomeAni", {tell("out ")});
  Seconds(0.9f);
  // Comes 0.9 seconds into the way out, before its callback. The camera must be handed back at
  // once, while the player stays visible until he has reached the door.
  Call("TryPlayGoHome", {1.2f, tell("home ")});
  EXPECT_TRUE(pelm::CameraModule::Instance().Enable) << "the flight has given the camera back";
  EXPECT_TRUE(IsShown());
  Seconds(6);
  EXPECT_EQ(told, "home ");
  EXPECT_FALSE(IsShown());
  EXPECT_FALSE(town->CanClick());

  // Now the way home is broken off by a way out. "late " is never told, while "out " from the
  // first, interrupted way is told when this second one ends.
  Call("TryPlayGoHome", {2.0f, tell("late ")});
  Seconds(1);
  // The door is told to close and, in the same frame, to open. Opening is the later wish and has
  // to win.
  town->Entry().CloseDoor();
  Call("TryPlayLeaveHome");
  Frames(3);
  EXPECT_EQ(State("Door"), "DoorOpen");
  Seconds(6);
  EXPECT_EQ(told, "home out ") << "whoever waits for the way out goes on waiting";
  EXPECT_TRUE(IsShown());
  EXPECT_TRUE(town->CanClick());
  EXPECT_TRUE(town->People().Own()->IsJoyStickMode);
  EXPECT_TRUE(town->Places().DoorObstacle()->IsActive());
}

// Objects that are switched off from the start have not gone through their usual setup. Each way
// in must log this and leave nothing running that would reach for the town after it is gone.
TEST_F(Town, ThatWasNeverActiveMayGoAtAnyMoment) {
  for (const char* way : {"EnterTownWithFirstEnterTownAni", "EnterTownWithLeaveHomeAni", "TryPlayLeaveHome"}) {
    SceneObject& place = Make("Unseen");
    place.SetActive(false);
    place.Add<pelm::HeadLookCamera>();
    auto& unseen = place.Add<GameTownSceneControl>();
    // The comparison gives the size of the list: one empty argument for the two names that begin
    // with E, none for TryPlayLeaveHome.
    engine::CallMethod(unseen, way, std::vector<engine::Value>(way[0] == 'E'));
    ExpectLogged("a town that never was active");
    Frames(2);
    // The second that follows gives anything still waiting the time to run after its town has been
    // destroyed.
    place.DestroyNow();
    Seconds(1);
  }
}

TEST_F(Town, LeavesTheDoorOpenIfThePlayerIsHomeBeforeItHasMoved) {
  Enter();
  int done = 0;
  // A way of 0 seconds ends before the door's machine has left Default. Compare the way of 3
  // seconds above, after which the door is shut.
  Call("TryPlayGoHome", {0.0f, engine::ToValue(engine::Callable([&] { ++done; }))});
  Seconds(3);
  EXPECT_EQ(done, 1);
  EXPECT_EQ(State("Door"), "DoorOpen");
}

TEST_F(Town, APetThatCameBeforeItsOwnerHasTheSizeOfOthers) {
  // There is no player 5 whose size the pet could take. The second call shows that creating it
  // again doesn't change the size either.
  for (int tries = 0; tries < 2; ++tries) Call("CreatePet", {"Post", 100, 5, Vector3(0), false});
  EXPECT_NEAR(The<engine::Scenes>().FindObject("People/Pet_5_doll")->LocalScale().y, 1.4f, 0.001f);
}

TEST_F(Town, HasItsCameraBackFromAFlightThatHasNoEnd) {
  Enter();
  int done = 0;
  const auto wait = engine::ToValue(engine::Callable([&] { ++done; }));
  const auto stuck = std::make_shared<engine::StateChart>();
  // Rest has no exits, so the flight never gets to Camera_03, whatever is set on the machine.
  stuck->states = {{.name = "Rest"}, {.name = "Camera_03"}};
  town->m_RuntimeAnimatorController = stuck;
  Call("EnterTownWithLeaveHomeAni", {wait});
  // The wait for the flight is limited: after 3 seconds the camera still belongs to it, after 4 it
  // has been given back. The callback comes once even so.
  Seconds(3);
  EXPECT_FALSE(pelm::CameraModule::Instance().Enable);
  Seconds(1);  // its machine is off now
  EXPECT_EQ(done, 1);
  EXPECT_TRUE(pelm::CameraModule::Instance().Enable);
  ExpectLogged("ended without coming to Camera_03");
}

TEST_F(Town, ForgetsWhoeverHasLeft) {
  // Counts the timers that have not finished; each one adds 1.
  const auto timers = [&] {
    int count = 0;
    town->Timers().Foreach([&](pelm::Timer& timer) { count += !timer.IsFinish(); });
    return count;
  };
  // The player is removed before his figure has been loaded, and the same id comes again. No timer
  // may be left over from either round.
  for (int round = 0; round < 2; ++round) {
    Call("CreateOtherPlayer", {"Mira", 100, 5, "Ben", Vector3(3, 0, 0), false, true, 100});
    Call("RemoveOnePlayer", {5, true});
  }
  EXPECT_EQ(timers(), 0);

  Enter();
  Call("CreatePet", {"Post", 100, 27, Vector3(0), false});
  // An own player with another id takes the place of the first. Player 27 goes, and so does the
  // pet with his id.
  Call("CreateOwnPlayer", {"Post", 100, 28, "Eve", Vector3(0), false, false, 100});
  FinishLoading();
  Frames(2);
  EXPECT_EQ(town->People().Player(27), nullptr);
  EXPECT_EQ(town->People().Pet(27), nullptr);
  EXPECT_EQ(town->OwnPlayerDC()->ModelName, "Post");
}

TEST_F(Town, ArrowsLeadThePlayerAlsoOnceTheirPoolWasCleared) {
  Enter();
  SceneObject& ship = Make("Ship");
  ship.SetPosition({0, 0, -9});
  // Counts whatever is active under the pool's root, not just arrows of the given name. Arrows
  // left over from another prefab would therefore raise the number from 6 to 12.
  const auto arrows = [&](const char* name) {
    pelm::TutorialNav::Instance()->SetTarget(name, &ship);
    FinishLoading();
    Frames(1);
    return std::ranges::count_if(pelm::PoolRoot(pelm::PoolRootType::OTHER).Children(), &SceneObject::IsActive);
  };
  pelm::ResourceManager::LoadPrefabAsyncAndCreatePool("Post");  // somebody else has it, too
  EXPECT_EQ(arrows("Post"), 6);
  pelm::TutorialNav::Instance()->Hide();
  // Destroys the pooled arrows behind the back of the guide, which must fetch new ones and not use
  // those it remembers.
  pelm::Module<pelm::PoolModule>().Clear(true, "Post");
  EXPECT_EQ(arrows("Post"), 6);
  EXPECT_EQ(arrows("BCommon_Box_Gold"), 6) << "others take their place";
}

TEST_F(Town, AreasChangeTheViewAndMoveTheirSceneryWhileThePlayerIsInThem) {
  auto& wheel = Make("Wheel").Add<engine::StateMachine>();
  // The wheel shares the chart of the door, so its state tells whether an effect is on: DoorOpen
  // while it runs, Default after it.
  wheel.SetChart(town->m_HomeDoorAnimator->Chart());
  const auto make_area = [&](int level, float delay) -> engine::Collider& {
    auto& area = Make("Area").Add<engine::SphereCollider>();
    area.object().SetPosition({100, 0, 0});  // the test says who is in it
    auto& view = *area.object().Add<pelm::HeadLookCameraConfigObj>().m_Config;
    view.m_HeadLookCameraType = pelm::HeadLookCameraType::Area;
    view.m_Level = level;
    const auto effect = std::make_shared<pelm::AreaEffectConfig>();
    effect->m_EffectAnimator = wheel;
    effect->m_StartParam = "DoorOpen";
    effect->m_StopParam = "DoorClose";
    effect->m_StartDelayTime = delay;
    area.object().Add<pelm::AreaEffectConfigObj>().m_Configs = {effect};
    return area;
  };
  engine::Collider &square = make_area(1, 0), &well = make_area(3, 2);
  Enter();
  // 0 stands for no area at all; the areas made here have the levels 1 and 3.
  const auto area = [&] { return town->Views().AreaView() ? town->Views().AreaView()->m_Level : 0; };
  // Calls what a collision would call and then lets time pass. Entering waits 1 second, which is
  // less than the 2 seconds of delay at the well, so the player can leave before its effect has
  // started.
  const auto enter = [&](engine::Collider& place) { town->People().Own()->EnterAreaFunc(place), Seconds(1); };
  const auto leave = [&](engine::Collider& place) { town->People().Own()->ExitAreaFunc(place), Seconds(2); };

  enter(square);
  EXPECT_EQ(State("Wheel"), "DoorOpen");
  // He is in both areas now and the higher level decides. When he leaves the well, the view of the
  // square comes back.
  enter(well);
  EXPECT_EQ(area(), 3);
  leave(well);
  EXPECT_EQ(area(), 1);
  leave(square);
  EXPECT_EQ(area(), 0);
  EXPECT_EQ(State("Wheel"), "Default");
  // The effect would start 2 seconds after entering, but he leaves after 1. Leaving waits 2 more,
  // so a start that was not called off would show.
  enter(well);
  leave(well);
  EXPECT_EQ(State("Wheel"), "Default") << "nobody is there any more";

  // The town is released while he stands in the square, without any call for leaving it. The view
  // and the effect must end nevertheless.
  enter(square);
  town->Release();
  Enter();
  EXPECT_EQ(area(), 0) << "who has left the town has left the square";
  Seconds(1);
  EXPECT_EQ(State("Wheel"), "Default");
}

TEST_F(Town, TellsTheScriptWhatWasTappedNearestFirst) {
  Enter();
  Call("CreateOtherPlayer", {"Mira", 100, 5, "Ben", Vector3(3, 0, 0), false, false, 100});
  FinishLoading();
  Frames(2);
  Call("EnterTownWithNoAni");  // the camera comes to the player
  // The place of a tap is worked out from the camera, so the camera has to have arrived before the
  // first one.
  Seconds(3);
  std::string told;
  const auto click = [&](engine::Value, int kind, Vector3, engine::Ref<SceneObject> what, int id) {
    told += what->name + " " + std::to_string(kind) + " " + std::to_string(id) + ", ";
  };
  const auto end = [&](engine::Value) { told += "end"; };
  const engine::Value none;
  Call("SetClickObjCallbackLuaFunc", {engine::ToValue(engine::Table::Make()), engine::ToValue(engine::Callable(click)),
                                      engine::ToValue(engine::Callable(end)), none, none, none});
  const auto tap = [&](Vector3 place) {
    Seconds(0.3f);
    told.clear();
    tests::Finger().Tap(engine::Vector2(engine::Camera::Main()->WorldToScreen(place)));
    Frames(2);
    return told;
  };
  // The first 12 characters are just "PF_Arena 2 4", the nearest hit. What lies behind it follows
  // in the string and is not compared.
  EXPECT_EQ(tap({10, 1, 0}).substr(0, 12), "PF_Arena 2 4");
  EXPECT_THAT(tap({3, 1, 0}), testing::StartsWith("OtherPlayer_5_doll 6 5, "));
  // On open ground the stones are the last thing hit, and the end is told after them.
  EXPECT_THAT(tap({-3, 0, -3}), testing::EndsWith("Stones 1 -3, end"));
}

// This area has no view of its own, only an effect, and the effect must work without one.
TEST_F(Town, AreasHaveEffectsWhileThePlayerIsInThem) {
  auto& zone = Make("Shallows").Add<engine::SphereCollider>();
  const auto effect = std::make_shared<pelm::AreaEffectConfig>();
  effect->m_EffectAnimator = The<engine::Scenes>().FindObject("Door")->Get<engine::StateMachine>();
  effect->m_StartParam = "DoorOpen";
  effect->m_StopParam = "DoorClose";
  zone.object().Add<pelm::AreaEffectConfigObj>().m_Configs = {effect};
  Enter();
  town->People().Own()->EnterAreaFunc(zone);
  Seconds(1);
  EXPECT_EQ(State("Door"), "DoorOpen");
  town->People().Own()->ExitAreaFunc(zone);
  Seconds(2);
  EXPECT_EQ(State("Door"), "Default");
}

TEST_F(Town, LetsNobodyEndWhatTheNextOneDoes) {
  Enter();
  Call("CreateNPC", {"Mira", 100, 2, "Mira", 100});
  FinishLoading();
  Frames(2);
  // The attack would end 1 second from here, and the removal comes at once. The new NPC starts to
  // walk at about half a second and is looked at after 1.5, so an end left over from the attack
  // would have stopped the walk.
  Call("LetNPCPlayAni", {2, engine::ToValue(pelm::AnimType::ATTACK)});  // for a second
  Call("RemoveOneNpc", {2});
  Seconds(0.5f);
  Call("CreateNPC", {"Mira", 100, 2, "Mira", 100});  // gets the same figure
  Frames(2);
  auto& figure = *town->People().Npc(2)->PlayerDoll()->ActorCtrl();
  figure.PlayAnim(pelm::AnimType::WALK);
  Seconds(1);
  EXPECT_TRUE(figure.Anim().IsPlayingAnim(pelm::AnimType::WALK));
}

TEST_F(Town, LeavesFiguresAloneThatAreOnAPanelByNow) {
  auto& shadows = Make("ShadowProjector").Add<pelm::ShadowProjector>();
  shadows.caster_layer = 11;
  Call("CreateOwnPlayer", {"Mira", 100, 27, "Ada", Vector3(0), false, true, 100});
  FinishLoading();
  Frames(2);
  Call("ResetModelShadowCaster");
  // Keeps hold of the figure itself, to recognise it later when another doll has it.
  const engine::Ref<engine::SceneObject> figure = town->People().Own()->PlayerDoll()->ModelObj();
  EXPECT_EQ(figure->layer, 11);
  auto& post = pelm::DollControl::CreateDollAsync({.model = "Mira", .type = pelm::DollTypeEnum::Npc});  // keeps the pool
  FinishLoading();
  Frames(2);
  Call("RemoveOnePlayer", {27, true});
  Frames(2);
  // Gets the figure that the removed player gave back to the pool, which the next check confirms.
  // It no longer belongs to the town, so resetting the shadows must leave its layer alone.
  auto& shown = pelm::DollControl::CreateDollAsync(
      {.model = "Mira", .type = pelm::DollTypeEnum::UIShow, .is_on_panel = true});
  FinishLoading();
  Frames(2);
  EXPECT_EQ(shown.ModelObj(), figure.Get());
  const int layer = figure->layer;
  Call("ResetModelShadowCaster");
  EXPECT_EQ(figure->layer, layer);
  post.Release();
}

// The doll stays the same object while its model is exchanged, so a reference to it holds. The
// name must be there again afterwards and follow the doll to x = 5.
TEST_F(Town, KeepsNamesOverWhoeverLooksDifferentNow) {
  Enter();
  pelm::BubbleInfo::PreLoadPrefab();
  Call("CreateNPC", {"Mira", 100, 2, "Ada", 100});
  FinishLoading();
  Frames(3);
  WaitUntil([&] { return town->People().Npc(2)->object().Get<pelm::BubbleInfo>()->UIRootObj() != nullptr; });
  auto& doll = *town->People().Npc(2)->PlayerDoll();
  doll.TryReCreateDoll("Post", 100, {});
  FinishLoading();
  Frames(2);
  doll.object().SetPosition({5, 0, 5});
  Frames(2);
  const auto& name = *doll.object().Get<pelm::BubbleInfo>();
  WaitUntil([&] { return name.UIRootObj() != nullptr; });
  EXPECT_NEAR(name.UIRootObj()->Position().x, 5, 0.1f);
}

TEST_F(Town, HasPeopleWhoComeAndGo) {
  Enter();
  Call("CreatePet", {"Post", 100, 27, Vector3(0), false});
  Call("CreateNPC", {"Post", 100, 2, "Post", 100});
  Call("CreateNPC", {"Post", 100, 3, "Nowhere", 100});
  FinishLoading();
  Frames(2);
  // The pet stands beside its owner, not on him: between 1.9 and 4.1 away.
  EXPECT_NEAR(glm::distance(town->People().Pet(27)->object().Position(), Vector3(0)), 3, 1.1f);
  EXPECT_EQ(town->People().Npc(2)->object().Position(), Vector3(-10, 0, 0));
  // Npc_root has a place for 2 but none for 3, and no NPC 3 comes about.
  EXPECT_EQ(town->People().Npc(3), nullptr);
  std::vector<float> headings;
  const auto heading = [&](engine::Value, Vector3 destination) { headings.push_back(destination.x); };
  const engine::Value none;
  Call("SetClickObjCallbackLuaFunc",
       {engine::ToValue(engine::Table::Make()), none, none, none, engine::ToValue(engine::Callable(heading)), none});
  EXPECT_TRUE(Call("OwnPlayerGoto", {Vector3(8, 0, 0)}).As<bool>());
  Seconds(10);
  EXPECT_THAT(headings, testing::ElementsAre(8)) << "the other players' clients hear of it once";
  EXPECT_NEAR(town->OwnPlayerObj()->Position().x, 8, 1.2f);

  // The new figure takes over the position of the old one, and the pet must follow the new one
  // rather than lose its target.
  Call("ReCreateOwnPlayer", {"Post", 100, 27, "Ada", false, false, 100});
  FinishLoading();
  Frames(2);
  EXPECT_NEAR(town->OwnPlayerObj()->Position().x, 8, 1.2f) << "where he stood";
  EXPECT_TRUE(town->People().Pet(27)->PetTarget);

  // Releasing the town empties the root of its people and gives back the bundle of the model they
  // used.
  town->Release();
  Frames(2);
  EXPECT_EQ(The<engine::Scenes>().FindObject("People")->ChildCount(), 0);
  EXPECT_FALSE(IsLoaded("post"));
}

}  // namespace
