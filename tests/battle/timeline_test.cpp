/*
 * Writes skills as JSON timelines, plays them between a fighter at x -5 and an enemy at x 5, and
 * checks which steps ran, when, and what they left behind. A skill has to be written before it is
 * played, and finished copies go back to a pool, so several tests play one twice to catch
 * leftovers. Much of the rest stops, pauses or disturbs a skill halfway: camera, time scale,
 * hidden objects and fighters must then be as they were. A diary step, known just to these tests,
 * records the frames in which steps begin and end.
 */
#include <gmock/gmock.h>

#include "engine/animation/clip.h"
#include "engine/animation/state_machine.h"
#include "engine/render/trail_renderer.h"
#include "engine/type/type_of.h"
#include "framework/game_clock.h"
#include "game/register.h"
#include "script/host/lua_manager.h"
#include "tests/battle/battle.h"

namespace {

using engine::Near;
using engine::SceneObject;
using engine::The;
using engine::Vector3;
using pelm::CameraModule;
using pelm::OrmunBattleEngine;
using pelm::OrmunCmtBase;
using pelm::OrmunCmtTimeLineCtrl;
using testing::ElementsAre;

/// Writes down when it begins and ends.
class Diary : public OrmunCmtBase {
 public:
  // Shared by all diaries, so that steps of different skills appear in the order in which they
  // ran. Being static it outlives a test, and the fixture empties it.
  static inline std::vector<std::string> lines;
  std::string word;
  bool fails = false;

  // Makes the two fields known by name, so that a skill's JSON can set them.
  static void Describe(engine::TypeOf<Diary>& type) {
    type.Base<OrmunCmtBase>().Field<&Diary::word>().Field<&Diary::fails>();
  }

 private:
  void OnPlay() override {
    // Throws before anything is written, so a failed step leaves no "+" line. The test for it also
    // expects no "-" line: a step that didn't begin isn't ended.
    if (fails) throw std::runtime_error("no ink");
    Write("+");
  }
  void OnStop(bool) override { Write("-"); }
  void Write(const std::string& sign) {
    lines.push_back(sign + word + std::to_string(timeline().GetCurrentFrame()));
  }
};

class Timeline : public tests::Battle {
 protected:
  // Comes before a test can play a skill, because "Diary" in the JSON is looked up among the
  // registered types.
  Timeline() { engine::Type::Register<Diary>(); }
  ~Timeline() override { Diary::lines.clear(); }
  // Hands the lines over and empties the list, so the next check sees just what came after this
  // one.
  std::vector<std::string> Lines() { return std::exchange(Diary::lines, {}); }
  void WriteEverything();
};

TEST_F(Timeline, GoesTheSameWayHoweverFewPicturesThereAre) {
  // A skill lasts 30 frames to the second here: 0.25 is 7.5 and becomes frame 8, 0.9 is 27. The
  // end at 9 is cut to the last frame, 30. "never" starts and ends at the same time and leaves no
  // line. The time scale of 0 must not stop the skill that set it.
  Write("Skill", R"("Diary": [{"word": "a", "Start": 0.25, "End": 0.5}, {"word": "b", "Start": 0.5, "End": 0.9},
                              {"word": "c", "Start": 0.6, "End": 9}, {"word": "never", "Start": 0.3, "End": 0.3}],
                    "OrmunCmtTimeScale": {"Start": 0.1, "End": 0.3, "TimeScaleRate": 0})");
  // At a fifth of a second, one picture covers six timeline frames. Steps must still see their own
  // frame number, and "-a15" must come before "+b15".
  for (float frame : {1 / 60.0f, 1 / 20.0f, 1 / 5.0f}) {
    int ends = 0;
    OrmunCmtTimeLineCtrl& skill = Play("Skill");
    skill.CompleteCallFunc = [&] { ++ends; };
    // Gives up after 9 simulated seconds, so a skill that doesn't end fails the test instead of
    // hanging it.
    for (int i = 0; i < 9 / frame && !ends; ++i) Frames(1, frame);
    EXPECT_EQ(ends, 1);
    EXPECT_THAT(Lines(), ElementsAre("+a8", "-a15", "+b15", "+c18", "-b27", "-c30")) << frame;
    EXPECT_FALSE(skill.object().IsActive());
    EXPECT_EQ(The<engine::Clock>().TimeScale(), 1);
  }
}

TEST_F(Timeline, LoopsUntilItIsTold) {
  Write("Walk", R"("Diary": {"word": "step", "Start": 0.4, "End": 0.5})",
        R"("IsLoop": true, "LoopStart": 10, "LoopEnd": 20)");
  // With true the skill starts inside its loop, at frame 11 right after the call.
  OrmunCmtTimeLineCtrl& walk = Play("Walk", true);
  EXPECT_EQ(walk.GetCurrentFrame(), 11);
  // A second is 30 frames, or three rounds through the ten frames of the loop. The step from 0.4
  // to 0.5 covers frames 12 to 15 and must begin anew in each round.
  Seconds(1);
  EXPECT_THAT(Lines(), ElementsAre("+step12", "-step15", "+step12", "-step15", "+step12", "-step15"));
  EXPECT_TRUE(walk.IsPlaying());
  walk.StopLoop();
  Seconds(1.5f);
  EXPECT_FALSE(walk.IsPlaying());
}

TEST_F(Timeline, AStepThatFailsIsAloneInThat) {
  Write("Skill", R"("Diary": [{"word": "bad", "fails": true}, {"word": "good"}])");
  // The second round checks that the failure did no lasting harm to the skill, and that it is
  // reported again.
  for (int i = 0; i < 2; ++i) {
    Play("Skill");
    Seconds(1.1f);
    ExpectLogged("no ink");
    EXPECT_THAT(Lines(), ElementsAre("+good0", "-good30"));
  }
}

TEST_F(Timeline, MayBePlayedAgainWhenItIsOver) {
  Write("Short", R"("Diary": {"word": "x", "End": 0.1})", R"("Length": 0)");
  int runs = 0;
  Play("Short");  // over in its first frame, and back in its pool
  // Returns the copy that the first run put back, so the callback set on it below also counts for
  // later runs.
  OrmunCmtTimeLineCtrl& copy = Play("Short");
  EXPECT_FALSE(copy.object().IsActive());
  // Plays the skill again from within its own completion, so the copy must be back in its pool
  // before this is called.
  copy.CompleteCallFunc = [&] {
    if (++runs < 3) Play("Short");
  };
  Play("Short");
  EXPECT_EQ(runs, 3);
  // Two runs at the top, the one that starts the chain and two from the callback make five, with
  // two lines each. The diary's end at 0.1 lies beyond a length of 0, yet its "-" is written.
  EXPECT_EQ(Lines().size(), 10u);
}

TEST_F(Timeline, FightersMoveAsTheirStepsSay) {
  // The fighter starts at x -5 and the enemy stands at 5. An offset of 2 before the target ends at
  // 3, with -1 halfway. With an acceleration of 2, just a quarter of those 8 units is done at half
  // time: -3. The formation's offset is added along the world's axes: 5 - 1 = 4, and z 1.
  struct {
    const char* step;
    Vector3 half_way, end;
  } rows[] = {
      {R"("OrmunCmtMove": {"PosType": "TARGET", "OffsetPos": [0, 0, 2]})", {-1, 0, 0}, {3, 0, 0}},
      {R"("OrmunCmtMove": {"PosType": "TARGET", "OffsetPos": [0, 0, 2], "Acceleration": 2})", {-3, 0, 0}, {3, 0, 0}},
      {R"("OrmunCmtMove": {"PosType": "SELF", "OffsetPos": [0, 0, 4]})", {-3, 0, 0}, {-1, 0, 0}},
      {R"("OrmunCmtMove": {"PosType": "TARGET_FRONT", "OffsetPos": [0, 0, 2]})", {-1, 0, 0}, {3, 0, 0}},
      {R"("OrmunCmtMove": {"PosType": "FORMATION", "OffsetPos": [-1, 0, 1]})", {-0.5f, 0, 0.5f}, {4, 0, 1}},
      {R"("OrmunCmtMove": {"PosType": "TARGET", "Start": 0.5, "End": 0.5})", {5, 0, 0}, {5, 0, 0}},  // a leap
      {R"("OrmunCmtReturn": {})", {-5, 0, 0}, {-5, 0, 0}},
  };
  for (const auto& row : rows) {
    // The index gives each row a skill name of its own, so that no row gets another's steps.
    const std::string name = engine::Format("Move{0}", &row - rows);
    Write(name, row.step);
    // A move leaves the fighter where it ended, so the next row has to start from the same place
    // again.
    fighter.object().SetPosition({-5, 0, 0});
    Play(name);
    Seconds(0.5f);
    EXPECT_LT(glm::distance(fighter.object().Position(), row.half_way), 0.2f) << row.step;
    Seconds(0.6f);
    EXPECT_TRUE(Near(fighter.object().Position(), row.end)) << row.step;
  }
}

TEST_F(Timeline, HidesTheSceneBehindABlackCurtain) {
  Write("Dark", R"("OrmunCmtHideScene": {"End": 0.8, "FadeTime": 0.2})");
  const SceneObject &tree = Make("Tree"), &effects = Make("ParticleSystemRoot");
  // The step finds the curtain by these names. Its blackness is read from the renderer's
  // overrides, where at() throws if no colour has been set.
  auto& curtain = rig.AddChild("BlackCamera").AddChild("Screen_Black").AddChild("Plane001").Add<engine::MeshRenderer>();
  The<engine::Scenes>().FindObject("GameManager")->SurviveSceneChanges();  // as in the game
  const auto blackness = [&] { return curtain.overrides->colors.at("_TintColor").a; };
  Play("Dark");
  // Halfway through a fade of 0.2 s the curtain is half black, and the scene must still be there:
  // it may vanish just when the curtain hides it.
  Seconds(0.1f);
  EXPECT_NEAR(blackness(), 0.5f, 0.2f);
  EXPECT_TRUE(tree.IsActive());
  Seconds(0.2f);
  EXPECT_EQ(blackness(), 1);
  EXPECT_FALSE(tree.IsActive());
  // The root of the effects is spared, since a skill's own effects are meant to be seen before the
  // black.
  EXPECT_TRUE(effects.IsActive());
  Seconds(0.7f);
  EXPECT_EQ(blackness(), 0);
  EXPECT_TRUE(tree.IsActive());
}

TEST_F(Timeline, HasItsOwnEffectsAndHaltsThemWithTheBattle) {
  files["Arrow.template.json"] = R"({"name": "Arrow", "ParticleSystem": {}, "TrailRenderer": {"time": 0.3}})";
  // Both steps use the same prefab, and the list of what to load keeps it twice, once for each.
  Write("Shot", R"("OrmunCmtTrack": {"Prefab": "Arrow", "SelfNode": "BODY", "TargetNode": "BODY", "DelayReleaseTime": 0.2},
                   "OrmunCmtEffectOnNode": {"Prefab": "Arrow", "EffectNode": "BODY", "IsFollow": true})");
  OrmunCmtTimeLineCtrl& shot = Play("Shot");
  EXPECT_THAT(shot.GetTimelineSubPrefabList(), ElementsAre("Arrow", "Arrow"));
  Seconds(0.5f);
  const auto trails = The<engine::Scenes>().FindAll<engine::TrailRenderer>();
  ASSERT_EQ(trails.size(), 2u);
  // The order in which trails are found isn't relied on. The one that follows hangs below the
  // body, and the other is the arrow in flight, which is near x 0 after half of its second.
  const bool first_follows = trails[0]->object().Parent() == fighter.object().Find("Body");
  const SceneObject* arrow = &trails[first_follows ? 1 : 0]->object();
  EXPECT_NEAR(arrow->Position().x, 0, 0.5f);

  OrmunBattleEngine::Pause(true);
  const Vector3 place = arrow->Position();
  const int frame = shot.GetCurrentFrame();
  Seconds(1);
  EXPECT_EQ(arrow->Position(), place);
  // A trail fades by time even while nothing moves, so its time is made huge during the pause and
  // must get its own 0.3 back afterwards.
  EXPECT_EQ(trails[0]->time, 1'000'000);
  EXPECT_EQ(shot.GetCurrentFrame(), frame);

  OrmunBattleEngine::Pause(false);
  EXPECT_EQ(trails[0]->time, 0.3f);
  // The paused second doesn't count, so 1.1 s have been played. The flight ended at 1, and the
  // release delay keeps the arrow until 1.2. At 1.4 it is gone.
  Seconds(0.6f);
  EXPECT_TRUE(arrow->IsActive());  // it fades
  Seconds(0.3f);
  EXPECT_FALSE(arrow->IsActive());
  EXPECT_EQ(fighter.object().Find("Body")->ChildCount(), 0);
}

TEST_F(Timeline, EffectsKeepTheirOwnPace) {
  files["spin.clip.json"] = R"({"curves": {".": {"rotation.y": [[0, 0], [1, 90]]}}})";
  files["spin.states.json"] = R"({"states": [{"name": "spin", "clip": "spin"}]})";
  files["Ring.template.json"] = R"({"name": "Ring", "StateMachine": {"chart": "spin", "speed": 0.5}})";
  Write("Spin", R"("OrmunCmtEffectOnNode": {"Prefab": "Ring", "EffectNode": "BODY"})");
  // The ring comes from a pool, so a speed wrongly kept in one round would show in the next. Going
  // on after a pause must restore 0.5 and not 1.
  for (int i = 0; i < 3; ++i) {
    Play("Spin");
    Seconds(0.5f);
    const auto* ring = The<engine::Scenes>().FindFirst<engine::StateMachine>();
    OrmunBattleEngine::Pause(true);
    EXPECT_EQ(ring->speed, 0);
    OrmunBattleEngine::Pause(false);
    EXPECT_EQ(ring->speed, 0.5f);
    Seconds(0.6f);
    EXPECT_EQ(ring->speed, 0.5f);
  }
}

/// All steps that take something from others, one over the other.
constexpr const char* kEverything = R"(
  "OrmunCmtMove": {"Start": 0.1, "End": 0.4, "OffsetPos": [0, 0, 2]},
  "OrmunCmtTurnTo": {"Start": 0.1, "End": 0.5, "FirstTime": 0.1, "ThirdTime": 0.1},
  "OrmunCmtRotate": {"Start": 0.3, "End": 0.7},
  "OrmunCmtTimeScale": {"Start": 0.2, "End": 0.6, "TimeScaleRate": 0.3, "FirstTime": 0.1},
  "OrmunCmtReturn": {"Start": 0.6, "End": 0.9},
  "OrmunCmtHideScene": {"Start": 0.1, "End": 0.7, "FadeTime": 0.2},
  "OrmunCmtHidePelmoras": {"Start": 0.3, "End": 0.5, "HideType": "TARGET"},
  "OrmunCmtCameraAnim": {"Start": 0, "End": 0.3, "m_kAnimClip": "flight"},
  "OrmunCmtCameraFocus": {"Start": 0.2, "End": 0.6, "FirstTime": 0.1, "TargetPos": "TARGET"},
  "OrmunCmtCameraNearFar": {"Start": 0.3, "End": 0.8, "Distance": 3},
  "OrmunCmtCameraRotate": [{"Start": 0.4, "End": 0.9, "m_kRotate": [0, 90, 0], "m_eRotationAxis": "Self"},
                           {"Start": 0.5, "End": 0.7, "m_kRotate": [0, 20, 0], "RotateType": "ROTATE_BY"}],
  "OrmunCmtCameraScale": {"Start": 0.1, "End": 0.5, "Fov": 30},
  "OrmunCmtCameraShake": [{"Start": 0.2, "End": 0.9}, {"Start": 0.1, "End": 0.5, "ShakeType": "ZoomInAndOut"}])";

// Sets up what the steps look for by name: the clip of the camera's flight and the curtain below
// the rig. Call it before playing "Everything".
void Timeline::WriteEverything() {
  The<engine::Scenes>().FindObject("GameManager")->SurviveSceneChanges();  // as in the game
  files["flight.clip.json"] = R"({"curves": {".": {"position.z": [[0, -8], [1, 20]]}}})";
  Write("Everything", kEverything);
  rig.AddChild("BlackCamera").AddChild("Screen_Black").AddChild("Plane001").Add<engine::MeshRenderer>();
}

TEST_F(Timeline, GivesEverythingBackWheneverItIsStopped) {
  WriteEverything();
  SceneObject& tree = Make("Tree");
  auto& module = CameraModule::Instance();
  // Taken before anything plays. Each round is compared with these values, so a small drift can't
  // add up unnoticed.
  const Vector3 position = module.Pos(), parent = module.ParentPos();
  const engine::Quaternion rotation = module.Rot();
  const float fov = module.Fov;
  // The enemy stands along x, so a fighter looking along z really has to turn, and the turn has to
  // be undone.
  fighter.object().SetForward({0, 0, 1});
  const engine::Quaternion stance = fighter.object().Rotation();
  auto& random = The<engine::Random>();
  // A fixed seed makes a failing round come up again at the same index.
  random.Seed(7);

  for (int i = 0; i < 500; ++i) {
    // In odd rounds a skill is stopped before the next begins. In even ones they overlap, and the
    // checks on the fighter's place and stance are skipped, because which skill moved it last is
    // open.
    const bool is_alone = i % 2;  // or several play at a time
    OrmunCmtTimeLineCtrl* skill = &Play("Everything");
    for (int moments = random.Whole(0, 4); moments > 0; --moments) {
      Frames(random.Whole(1, 12), random.Real(0.005f, 0.2f));
      const int what = random.Whole(0, 4);
      if (what == 0) OrmunBattleEngine::Pause(true);
      if (what == 1) OrmunBattleEngine::Pause(false);
      if (what == 2 && is_alone) skill->Stop(true);
      if (what == 2) skill = &Play("Everything");
      if (what == 3) skill->Stop(random.Whole(0, 2) == 0);
    }
    // Stops the skills while the battle may still be paused, as that must work too. The pause is
    // lifted afterwards, or it would last into the next round.
    OrmunBattleEngine::StopAllTimeLine();
    OrmunBattleEngine::Pause(false);
    Frames();
    ASSERT_TRUE(Near(module.Pos(), position) && Near(module.Rot(), rotation)) << i;
    ASSERT_TRUE(Near(module.ParentPos(), parent) && module.ParentScale() == engine::kOne) << i;
    ASSERT_TRUE(module.ParentPosOffset == engine::kZero && module.Fov == fov && module.FovOffset == 0) << i;
    ASSERT_TRUE(module.Enable && rig.Get<pelm::BattleCamera>()->IsEnabled()) << i;
    ASSERT_EQ(The<engine::Clock>().TimeScale(), 1) << i;
    ASSERT_TRUE(tree.IsActive() && enemy.IsShow()) << i;
    // Alone, a skill leaves the fighter at home, -5, or before its target at 5 - 2 = 3, but not
    // somewhere between the two.
    const Vector3 place = fighter.object().Position();
    ASSERT_TRUE(!is_alone || Near(place, {-5, 0, 0}) || Near(place, {3, 0, 0})) << i << " " << place.x;
    ASSERT_TRUE(!is_alone || Near(fighter.object().Rotation(), stance)) << i;
    fighter.object().SetPosition({-5, 0, 0});
    fighter.object().SetRotation(stance);
  }
}

/// A fighter or a target may go before a step begins, or while it lasts.
TEST_F(Timeline, StepsDoWithoutThoseWhoHaveGone) {
  WriteEverything();
  files["Arrow.template.json"] = R"({"name": "Arrow", "ParticleSystem": {}})";
  Write("Effects", R"("OrmunCmtEffectOnNode": [{"Start": 0.2, "Prefab": "Arrow", "EffectTarget": "TARGET"},
                                               {"Start": 0.2, "Prefab": "Arrow", "EffectTarget": "SELF"}],
                      "OrmunCmtEffectOnPos": {"Start": 0.2, "Prefab": "Arrow"},
                      "OrmunCmtTrack": {"Start": 0.2, "Prefab": "Arrow"},
                      "OrmunCmtAnimation": [{"Start": 0.2, "PlayForTarget": true}, {"Start": 0.2}],
                      "OrmunCmtPauseAnimation": {"Start": 0.2},
                      "OrmunCmtEvolutionMaterial": {"Start": 0.2}, "OrmunCmtCameraFollow": {"Start": 0.2})");
  const SceneObject& tree = Make("Tree");
  const Vector3 position = CameraModule::Instance().Pos();
  // The moments fall before the first steps, as some begin, just after the "Effects" steps begin
  // at 0.2, and in the middle of many.
  for (const float when : {0.0f, 0.1f, 0.25f, 0.45f}) {
    for (const bool is_target : {false, true}) {
      pelm::OrmunActorCtrl &one = Fighter("Cid", 1, -5), &other = Fighter("Dot", 2, 5);
      for (const char* skill : {"Everything", "Effects"})
        OrmunBattleEngine::PlayTimeLine(skill, &one.object(), &other.object());
      Seconds(when);
      (is_target ? other : one).object().DestroyNow();
      // Lets both skills run out, so that what they took is given back before the check and the
      // next pair starts fresh.
      Seconds(2.5f);
      EXPECT_TRUE(tree.IsActive());
      EXPECT_TRUE(Near(CameraModule::Instance().Pos(), position)) << when;
      EXPECT_TRUE(rig.Get<pelm::BattleCamera>()->IsEnabled());
      (is_target ? one : other).object().DestroyNow();
    }
  }
}

TEST_F(Timeline, AScriptThatHidesFightersMayEndTheBattleOrTheFighter) {
  pelm::RegisterClient();
  auto& scripts = Make("Scripts").Add<pelm::LuaManager>();
  pelm::AppFacade::Instance().AddManager("LuaManager", scripts);
  scripts.InitStart();
  Write("Hide", R"("OrmunCmtHidePelmoras": {"Start": 0.2, "HideType": "BOTH"})");
  scripts.DoString("function EndBattle() OrmunBattleEngine.StopAllTimeLine() end");
  // Looks before it destroys, because the hook below may call it again when the fighter is gone.
  scripts.DoString("function EndFighter() local ada = Engine.Scenes.Find('Ada') if ada then ada:DestroyNow() end end");
  for (const std::string act : {"EndBattle", "EndFighter"}) {
    // The hook stores true for a hidden side and nil for a visible one, so the table is empty once
    // those hidden have been shown again. It then ends the battle or the fighter from within the
    // very call that hides or shows.
    scripts.DoString("hidden = {} Battle = { ShowPelmora = function(side, show) hidden[side] = not show or nil " + act +
                     "() end } function AllAreSeen() return not next(hidden) end");
    Play("Hide");
    Seconds(1.5f);
    EXPECT_TRUE(scripts.CallFunction("AllAreSeen").at(0).As<bool>()) << act;
  }
}

/// Does something when it is hidden, as scripts may.
class Spoiler : public engine::Behaviour {
 public:
  std::function<void()> act;

 private:
  void OnDisable() override {
    // Empties act before calling it, so it runs once, even if it causes this object to be hidden
    // again.
    if (act) std::exchange(act, {})();
  }
};

TEST_F(Timeline, AnObjectThatIsHiddenMayPauseOrEndTheBattleOrItsNeighbour) {
  // Needed here for the curtain and the surviving GameManager. The skill "Everything" isn't played
  // in this test.
  WriteEverything();
  Write("Dark", R"("OrmunCmtHideScene": {"Start": 0.1, "FadeTime": 0.1})");
  auto& spoiler = Make("Tree").Add<Spoiler>();
  SceneObject &house = Make("House"), &boat = Make("Boat");
  // The plus turns each lambda into a plain function pointer. Lambdas have different types and
  // couldn't share one list.
  for (const auto end : {+[] { OrmunBattleEngine::Pause(true); }, +[] { OrmunBattleEngine::StopAllTimeLine(); }}) {
    spoiler.act = end;
    // The scene is hidden at 0.2 s, after the fade, and the tree then pauses or ends the battle
    // while its neighbours are being dealt with. The objects must be back in both cases.
    Play("Dark");
    Seconds(0.5f);
    EXPECT_TRUE(spoiler.IsActive() && house.IsActive());
    // After the pause the skill goes on, and a second lets it finish before the next round.
    OrmunBattleEngine::Pause(false);
    Seconds(1);
  }
  // The house goes while the hiding is under way. The boat, made after it, must still be reached.
  spoiler.act = [&] { house.DestroyNow(); };
  Play("Dark");
  Seconds(0.5f);
  EXPECT_FALSE(boat.IsActive());
}

TEST_F(Timeline, ASecondStepGoesOnWithTheCameraAsItWas) {
  files["flight.clip.json"] = R"({"curves": {".": {"position.z": [[0, -8], [1, 20]]}}})";
  // The flight ends at 0.3, when the focus has been running since 0.2. The flight must give back
  // scale and rotation but not the position, which the focus has taken over.
  Write("Flight", R"("OrmunCmtCameraAnim": {"End": 0.3, "m_kAnimClip": "flight"},
                     "OrmunCmtCameraFocus": {"Start": 0.2, "FirstTime": 0.1, "TargetPos": "TARGET"})");
  auto& module = CameraModule::Instance();
  const engine::Quaternion before = module.ParentRot();
  OrmunBattleEngine::PlayTimeLine("Flight", &enemy.object(), &fighter.object());
  Seconds(0.1f);
  EXPECT_EQ(module.ParentScale().x, -1);  // the other side's flight is mirrored
  Seconds(0.4f);
  EXPECT_EQ(module.ParentScale(), engine::kOne);
  EXPECT_TRUE(Near(module.ParentRot(), before));
  EXPECT_TRUE(Near(module.ParentPos(), fighter.object().Position()));
}

TEST_F(Timeline, LeavesTheCameraOfAnotherSceneAlone) {
  Write("Look",
        R"("OrmunCmtCameraFocus": {}, "OrmunCmtCameraNearFar": {"Distance": 3}, "OrmunCmtCameraScale": {"Fov": 9},
                   "OrmunCmtCameraShake": [{}, {"ShakeType": "ZoomInAndOut"}])");
  Play("Look");
  Seconds(0.5f);
  SceneObject& stand = Make("Stand");
  stand.SetPosition({50, 0, 0});
  auto& other = Make("Other", &stand).Add<engine::Camera>();
  other.field_of_view = 44;
  // The old camera loses the tag first, so there is one main camera at a time. Steps that still
  // play must not move the new one or change its field of view.
  camera.object().tag = "";
  other.object().tag = "MainCamera";
  for (int i = 0; i < 60; ++i) {
    Frames();
    ASSERT_EQ(other.object().Position(), Vector3(50, 0, 0)) << i;
    ASSERT_EQ(other.field_of_view, 44) << i;
  }
  EXPECT_TRUE(rig.Get<pelm::BattleCamera>()->IsEnabled());
}

TEST_F(Timeline, EndsWithThePlayersVisit) {
  WriteEverything();
  const OrmunCmtTimeLineCtrl& skill = Play("Everything");
  Seconds(0.45f);
  // Leaves time stopped and the battle paused, the worst state to end a visit in, since no later
  // frame could put things right.
  The<engine::Clock>().SetTimeScale(0);
  OrmunBattleEngine::Pause(true);
  The<pelm::Visit>().End();
  EXPECT_FALSE(skill.IsPlaying());
  EXPECT_EQ(The<engine::Clock>().TimeScale(), 1);
  EXPECT_FALSE(pelm::OfVisit<pelm::GameClock>().is_battle_paused);
  EXPECT_TRUE(rig.Get<pelm::BattleCamera>()->IsEnabled());
  // SkillRoot is looked for a frame after the visit's end, by which time it must be gone.
  Frames();
  EXPECT_FALSE(The<engine::Scenes>().FindObject("SkillRoot"));
}

TEST_F(Timeline, TheRigLooksWhereItIsTold) {
  // The place is found by name: number 2 belongs to "Node2_Default". Its offset of 6 puts the rig
  // that far back along z, and it must stay there over the next frames.
  SceneObject& side = root.AddChild("Force1");
  side.AddChild("Node2_Default").SetPosition({0, 1, 0});
  auto& config = side.Find("Node2_Default")->Add<pelm::CamCfg>();
  config.offset_config = {0, 0, 6};
  OrmunBattleEngine::CameraLookAtPos(2, true);
  EXPECT_TRUE(Near(rig.Position(), {0, 1, -6}));
  Frames(10);
  EXPECT_TRUE(Near(rig.Position(), {0, 1, -6}));
  // There is no node for 9, which is reported in the log and not thrown.
  OrmunBattleEngine::CameraLookAtPos(9, true);
  ExpectLogged("pos is out of range");
}

TEST(Formation, CountsItsPlacesRowByRow) {
  pelm::OrmunBattleFormation formation;
  formation.SetFormationSize(2, 2, 0);
  // Each slot's x is its own number, so the results can be read off: slots 1 and 2 form the first
  // row with its centre at 1.5, and all four average 2.5.
  for (int slot = 1; slot <= 4; ++slot) formation.SetFormationPos(1, slot, static_cast<float>(slot), 0, 0);
  EXPECT_THAT(formation.GetSameRowIds(3), ElementsAre(3, 4));
  EXPECT_THAT(formation.GetSameColIds(3), ElementsAre(1, 3));
  EXPECT_EQ(formation.GetColumnFrontPos(1, 4).x, 3);
  EXPECT_EQ(formation.GetRowCenter(1, 1).x, 1.5f);
  EXPECT_EQ(formation.GetFormationCenterPos(1).x, 2.5f);
  // An unknown side has its centre at 0, whereas asking for one of its rows throws.
  EXPECT_EQ(formation.GetFormationCenterPos(7).x, 0);
  EXPECT_THROW(formation.GetRowCenter(7, 1), std::out_of_range);
  EXPECT_THROW(formation.SetFormationSize(0, 2, 0), std::invalid_argument);
  // The new size changes how slots are counted: 5 was outside the two by two and now lies in the
  // middle row.
  formation.SetFormationSize(3, 3, 0);
  EXPECT_THAT(formation.GetSameRowIds(5), ElementsAre(4, 5, 6));
}

}  // namespace
