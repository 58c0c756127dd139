/*
 * Lets walkers cross a flat square and checks how they are led: to a point, to a thing, by the
 * joystick or behind somebody else. The controller moves the doll, whose figure follows and plays
 * the walking clip. Callbacks append each start and arrival to one text, so their order can be
 * compared. Add gives every walker a stop distance of half a metre, which is why they end that far
 * from their goals.
 */
#include "actor/doll/doll_control.h"
#include "actor/doll/player_move_controller.h"
#include "engine/input/input.h"
#include "engine/navigation/agent.h"
#include "engine/navigation/ground.h"
#include "engine/physics/collider.h"
#include "render/audio_manager.h"
#include "tests/actor/figures.h"

namespace {

using engine::SceneObject;
using engine::The;
using engine::Vector3;
using pelm::AnimType;
using pelm::DollControl;
using pelm::PlayerMoveController;

/// Notes what it is told to play.
struct Steps : pelm::FigureTimeline {
  // All steps share this count: the player function adds one for each sound begun and Stop takes
  // one off, so 0 means that none is left playing. Being static, it isn't reset between tests.
  static inline int playing = 0;
  void Stop(bool) override { --playing; }
};

/// Somebody on a square of 40 by 40 metres.
class Walk : public tests::Figures {
 protected:
  Walk() {
    SceneObject& square = Make("Square");
    square.Add<engine::Ground>();
    SceneObject& stones = Make("Stones", &square);
    // The box is 1 high and its centre lies at -0.5, so its top is at height 0.
    stones.SetPosition({0, -0.5f, 0});
    stones.Add<engine::BoxCollider>().SetSize({40, 1, 40});
    // The player is static and captures this fixture, so it may be called only while the fixture
    // lives. Each new fixture replaces it.
    pelm::FigureTimeline::player = [this](const std::string& name, SceneObject&) {
      EXPECT_EQ(name, "SSS_BHeroAudio_Move");
      ++Steps::playing;
      return &Make("Steps").Add<Steps>();
    };
    Frames(2);
  }

  // The callbacks are in place before the walker's first frame, so told has its moves from the
  // start. The figure is loaded by then too, which IsDoing relies on, as it uses ActorCtrl without
  // a check.
  PlayerMoveController& Add(const std::string& name, Vector3 position, bool is_own = false) {
    DollControl& doll = DollControl::CreateDollAsync(
        {.model = "Mira", .name = name, .type = pelm::DollTypeEnum::Player, .walks = true, .can_be_tapped = true});
    FinishLoading();
    doll.SetBornPos(position, 0);
    auto& walker = doll.object().Add<PlayerMoveController>();
    walker.SetIsOwePlayer(is_own);
    walker.StartMoveFunc = [this, name](auto&, Vector3, SceneObject* to) {
      told += name + " sets out" + Goal(to) + ". ";
    };
    walker.StopMoveFunc = [this, name](auto&, Vector3, SceneObject* to) {
      told += name + " arrives" + Goal(to) + ". ";
    };
    Frames(1);
    walker.SetStopDistance(0.5f);
    return walker;
  }
  static std::string Goal(const SceneObject* to) { return to ? " at " + to->name : ""; }
  static bool IsDoing(PlayerMoveController& walker, AnimType kind) {
    return walker.PlayerDoll()->ActorCtrl()->Anim().IsPlayingAnim(kind);
  }

  std::string told;
  bool is_there = false;
};

TEST_F(Walk, LeadsToAPointOrAThing) {
  PlayerMoveController& ada = Add("Ada", {0, 0, 0});
  // The height of 5 doesn't matter, as she stays on the ground. Half a metre before z 8 she stops,
  // at 7.5.
  EXPECT_TRUE(ada.GotoTarget({0, 5, 8}, true, is_there));
  Frames(3);
  EXPECT_EQ(told, "Ada sets out. ");
  EXPECT_TRUE(IsDoing(ada, AnimType::WALK));
  Seconds(4);
  EXPECT_EQ(told, "Ada sets out. Ada arrives. ");
  EXPECT_FALSE(IsDoing(ada, AnimType::WALK));
  EXPECT_NEAR(ada.object().Position().z, 7.5f, 0.1f);
  EXPECT_NEAR(ada.PlayerDoll()->ModelObj()->Position().z, 7.5f, 0.1f);

  told.clear();
  SceneObject& well = Make("Well");
  well.SetPosition({6, 0, 7.5f});
  EXPECT_TRUE(ada.GotoTargetObj(well, false, is_there));
  Seconds(4);
  EXPECT_EQ(told, "Ada sets out at Well. Ada arrives at Well. ");
  // She already stands at the well, so there is no way to go and the call gives false. is_there
  // tells that this is because she has arrived.
  EXPECT_FALSE(ada.GotoTargetObj(well, false, is_there));
  EXPECT_TRUE(is_there);

  ada.PlayerDoll()->TryReCreateDoll("Post", 100);
  // She is hidden while Post is still loading, so the state has to be kept and applied to the
  // figure that comes.
  ada.SetShowState(false);
  FinishLoading();
  EXPECT_FALSE(ada.PlayerDoll()->ModelObj()->IsActive()) << "it comes hidden";
  ada.PlayerDoll()->TryReCreateDoll("Mira", 100);
  ada.SetShowState(true);
  FinishLoading();

  ada.Release(false);
  ada.Init();
  EXPECT_TRUE(ada.GotoTarget({0, 0, 0}, false, is_there)) << "who was released walks again";
  Seconds(5);
  EXPECT_NEAR(glm::length(ada.object().Position()), 0.5f, 0.1f);
}

TEST_F(Walk, FollowsTheJoystickUntilItIsLetGo) {
  PlayerMoveController& ada = Add("Ada", {0, 0, 0}, true);
  PlayerMoveController& pet = Add("Pip", {0, 0, -3});
  pet.PetTarget = ada.object();
  pet.IsJoyStickMode = ada.IsJoyStickMode = true;
  ada.SetPlayerMoveInfo(true, 0);
  auto& input = The<engine::Input>();
  input.SetAxis("Horizontal", 0.5f);
  Seconds(2);
  // Half of the axis for 2 seconds makes 3.5 metres, so at full tilt she does about 3.5 metres a
  // second.
  EXPECT_NEAR(ada.object().Position().x, 3.5f, 0.1f) << "half as far as it could go";
  EXPECT_TRUE(IsDoing(ada, AnimType::WALK));

  // From now on her thumb stays where it is.
  ada.IsJoyStickMode = pet.IsJoyStickMode = false;
  Seconds(1);
  EXPECT_FALSE(IsDoing(ada, AnimType::WALK)) << "somebody speaks to her";
  ada.IsJoyStickMode = true;
  Seconds(0.5f);
  EXPECT_TRUE(IsDoing(ada, AnimType::WALK)) << "she doesn't glide";
  ada.object().SetActive(false);
  ada.object().SetActive(true);
  Seconds(0.5f);
  EXPECT_TRUE(IsDoing(ada, AnimType::WALK)) << "nor when she has been hidden";
  // The stick has brought her to about x 5 by now, 3.5 and twice 0.9, so her way to the point runs
  // almost along z and ends at 5.5. The order goes before the stick; on arrival the stick, still
  // held, turns her towards x again.
  ada.GotoTarget({5, 0, 6}, false, is_there);  // by another finger
  Seconds(2);
  EXPECT_NEAR(ada.object().Position().z, 5.5f, 0.1f);
  EXPECT_GT(ada.object().Forward().x, 0.9f) << "the joystick has her again";
  // She is given the place and rotation she has already, so only the last argument has an effect:
  // true holds her, false lets her go.
  ada.PlayerDoll()->SetPosRot(ada.object().Position(), ada.object().Rotation(), true);
  Seconds(0.5f);
  EXPECT_FALSE(IsDoing(ada, AnimType::WALK)) << "a script holds her";
  ada.PlayerDoll()->SetPosRot(ada.object().Position(), ada.object().Rotation(), false);
  Seconds(0.5f);
  EXPECT_TRUE(IsDoing(ada, AnimType::WALK)) << "and lets her go";
  input.SetAxis("Horizontal", 0);
  Frames(2);
  // Only the last 13 characters are compared, the length of this sentence with its space; what
  // stands before depends on how often she set out.
  EXPECT_EQ(told.substr(told.size() - 13), "Ada arrives. ");
  Seconds(2);
  // The pet has come after her and keeps its own stop distance of half a metre.
  EXPECT_NEAR(glm::distance(ada.object().Position(), pet.object().Position()), 0.5f, 0.1f);
}

TEST_F(Walk, OfThePlayerIsHeardAndNoticed) {
  SceneObject& nodes = Make("EventRootNode");
  SceneObject& area = Make("Gate", &nodes);
  area.SetPosition({0, 0, 6});
  area.SetEuler({0, 180, 0});  // it faces who comes
  auto& zone = area.Add<engine::SphereCollider>();
  // Around z 6 this covers z 4 to 8, so the way from 0 to 12 leads right through it.
  zone.SetRadius(2);
  zone.is_trigger = true;

  std::string areas;
  PlayerMoveController& ada = Add("Ada", {0, 0, 0}, true);
  ada.EnterAreaFunc = [&](engine::Collider& other) { areas += "in " + other.object().name + ", "; };
  // Each side is noted once per crossing, so this must be called when the side changes and not in
  // every frame.
  ada.StayAreaFunc = [&](engine::Collider&, bool is_in_front) { areas += is_in_front ? "before, " : "behind, "; };
  ada.ExitAreaFunc = [&](engine::Collider& other) { areas += "out of " + other.object().name; };
  ada.GotoTarget({0, 0, 12}, false, is_there);
  Frames(1);
  // The sound of her steps is loaded only when she sets out, so it can't be counted before this is
  // done.
  FinishLoading();
  EXPECT_EQ(Steps::playing, 1);
  Seconds(6);
  EXPECT_EQ(Steps::playing, 0);
  EXPECT_EQ(areas, "in Gate, before, behind, out of Gate");
  areas.clear();
  // On the way back she comes from behind the gate, so the two sides are told in the opposite
  // order.
  ada.GotoTarget({0, 0, 0}, false, is_there);
  Seconds(6);
  EXPECT_EQ(areas, "in Gate, behind, before, out of Gate");

  EXPECT_FALSE(pelm::AudioManager::CameraModuleMode);
  // Her object is destroyed without a release, and the bundle with the sound of her steps has to
  // go all the same.
  ada.object().Destroy();
  Frames(1);
  EXPECT_TRUE(pelm::AudioManager::CameraModuleMode) << "the camera is all that is left to hear from";
  EXPECT_FALSE(IsLoaded("sss_bheroaudio_move"));
}

}  // namespace
