/*
 * Checks how the client comes up, ticks, changes scenes and is reset, in a small world whose
 * frames and clock the tests move by hand. The fixture registers the client's classes; most tests
 * then call StartUp, which creates the manager object and lets two frames pass without time, so
 * logic frames begin at 0. From there a test feeds seconds to Frames and reads the counters, the
 * log or the callbacks. The expected counts rest on three ticks to a logic frame, which makes
 * twenty logic frames a second at the usual tick.
 */
#include "game/game_manager.h"

#include <gmock/gmock.h>

#include "assets/bundle_load_manager.h"
#include "assets/resource_manager.h"
#include "battle/ormun_battle_engine.h"
#include "engine/object/scenes.h"
#include "engine/scene/scene_files.h"
#include "engine/type/type_of.h"
#include "framework/facade/app_facade.h"
#include "framework/game_clock.h"
#include "framework/timer_manager.h"
#include "game/developer/test_battle.h"
#include "game/main.h"
#include "game/register.h"
#include "launch/launch_manager.h"
#include "scene/home/game_home_scene_control.h"
#include "scene/scheduler/scene_scheduler_native.h"
#include "script/timers/script_timer.h"
#include "sdk/sdk_manager.h"
#include "tests/support/bundles.h"
#include "tests/support/world.h"
#include "update/above_update.h"

namespace {

using engine::The;
using pelm::AppFacade;
using pelm::GameManager;
using testing::Contains;
using testing::ElementsAre;

/// A clock whose hands the test moves.
class WallClock : public engine::Clock {
 public:
  Moment Now() const override { return now; }
  Moment now{};
};

class Game : public tests::World {
 protected:
  Game() { pelm::RegisterClient(); }

  // Main adds the managers in a later frame, not when its object is created, so GetManager has to
  // wait for these frames. They last 0 seconds, which leaves the logic frame at 0.
  GameManager& StartUp() {
    pelm::Main::CreateGameManagerObj();
    Frames(2, 0);
    return *AppFacade::Instance().GetManager<GameManager>("GameManager");
  }
  std::vector<std::string> ClassesOn(const char* object) {
    std::vector<std::string> names;
    for (auto* component : The<engine::Scenes>().FindObject(object)->Components()) {
      names.push_back(component->GetType().Name());
    }
    return names;
  }

  engine::Replaced<engine::Clock, WallClock> clock;
};

TEST_F(Game, StartsWithItsManagersAndModulesInOrder) {
  auto& bundles = Make("bundles").Add<pelm::BundleLoadManager>();  // looking for updates has made them
  pelm::Main::CreateGameManagerObj();
  EXPECT_THAT(ClassesOn("GameManager"), ElementsAre("Main"));
  Frames();
  const auto managers = ClassesOn("GameManager");
  EXPECT_THAT(managers, ElementsAre("Main", "LoginManager", "LuaManager", "SceneSchedulerNative", "PanelManager",
                                    "TimerManager", "ResourceManager", "ThreadManager", "GameManager", "InputManager",
                                    "AudioManager", "SDKPushXG", "DownloadManager"));
  // The bundle manager made beforehand on another object is taken over under this name, and no
  // second one appears among the components above.
  EXPECT_EQ(AppFacade::Instance().GetManager<pelm::BundleLoadManager>("BundleManager"), &bundles);
  EXPECT_NE(AppFacade::Instance().GetManager<pelm::TimerManager>("TimeManager"), nullptr);

  std::vector<std::string> modules;
  for (const auto& [name, module] : AppFacade::Instance().GetManager<GameManager>("GameManager")->AllModules()) {
    modules.push_back(name);
  }
  // Modules take their turns in this order, so what PoolModule does in a tick comes before both
  // timers.
  EXPECT_THAT(modules, ElementsAre("PoolModule", "MessageManager", "RoleController", "CameraModule", "TimelineModule",
                                   "ScalableScriptTimer", "NormalScriptTimer"));

  pelm::Main::CreateGameManagerObj();  // the update can finish twice
  Frames();
  EXPECT_EQ(ClassesOn("GameManager"), managers);
}

TEST_F(Game, FindsItsModulesByTheirExactName) {
  GameManager& game = StartUp();
  EXPECT_EQ(&pelm::Module<pelm::NormalScriptTimer>(), game.AllModules().back().second.get());
  EXPECT_THROW(game.GetGameModule("normalscripttimer"), std::out_of_range);

  const auto camera = std::make_shared<pelm::GameModule>();
  // Index 3 is CameraModule's place in the start order, after PoolModule, MessageManager and
  // RoleController. Registering the name again swaps the module there instead of appending it.
  The<pelm::GameModules>().RegisterModule("CameraModule", camera);
  EXPECT_EQ(&game.GetGameModule("CameraModule"), camera.get());
  EXPECT_EQ(game.AllModules()[3].second, camera) << "it acts in the turn of the former one";
}

TEST_F(Game, CutsLongAndShortFramesIntoTicks) {
  GameManager& game = StartUp();
  // Time that doesn't fill a tick is kept for the next frame. At about 1/60 second a tick, 0.05
  // falls a hair short of three, 0.001 more completes the third and with it logic frame 1, and 0.1
  // adds six ticks, which makes nine in all and logic frame 3.
  Frames(1, 0.05f);  // two ticks, and nearly a third
  EXPECT_EQ(game.GetLogicFrame(), 0);
  Frames(1, 0.001f);
  EXPECT_EQ(game.GetLogicFrame(), 1);
  Frames(1, 0.1f);  // six
  EXPECT_EQ(game.GetLogicFrame(), 3);
  EXPECT_EQ(game.GetBattleLogicFrame(), 3);

  // Scale 0 halts the battle's count while the logic frames go on: 3 + 20 = 23. At scale 2 the
  // battle makes 40 frames in a second, from 3 to 43, and so happens to meet the other count,
  // which goes from 23 to 43.
  game.SetTimeScale(0);
  Seconds(1);
  EXPECT_EQ(game.GetLogicFrame(), 23);
  EXPECT_EQ(game.GetBattleLogicFrame(), 3);
  game.SetTimeScale(2);
  EXPECT_EQ(game.GetTimeScale(), 2);
  Seconds(1);
  EXPECT_EQ(game.GetLogicFrame(), 43);
  EXPECT_EQ(game.GetBattleLogicFrame(), 43);

  engine::The<engine::Clock>().SetTimeScale(0.5f);  // a skill slows everything down
  game.SetTimeScale(std::nan(""));
  EXPECT_EQ(game.GetTimeScale(), 2);
}

TEST_F(Game, LetsScriptsChangeTheTickButNotEndTime) {
  GameManager& game = StartUp();
  const auto& variables = engine::Type::Find("LuaFramework.GameManager")->StaticFields();
  const auto tick = std::ranges::find(variables, "ExecuteFrameTime", &engine::Field::name);
  // Just 0.02 is taken. Zero, a negative value or NaN could not cut a frame into ticks, and 1e-9
  // would cut the 3.001 seconds below into some three billion. With 0.02 they make 150 ticks,
  // hence 50 logic frames.
  for (double seconds : {0.02, 0.0, -1.0, 1e-9, std::nan("")}) tick->set(nullptr, seconds);
  EXPECT_EQ(GameManager::ExecuteFrameTime(), 0.02f);
  Frames(1, 3.001f);
  EXPECT_EQ(game.GetLogicFrame(), 50);
}

TEST_F(Game, CallsScriptsAtTheLogicFramesTheyWaitFor) {
  GameManager& game = StartUp();
  std::vector<std::string> calls;
  pelm::ScriptTimer::RegisterOnTimeCallback([&](double frame, bool is_scalable) {
    calls.push_back((is_scalable ? "battle " : "normal ") + std::to_string(static_cast<int>(frame)) + " at " +
                    std::to_string(game.GetLogicFrame()));
  });
  auto& battle = pelm::Module<pelm::ScalableScriptTimer>();
  auto& normal = pelm::Module<pelm::NormalScriptTimer>();
  // Frame 2 is registered twice but called once. The 0.21 seconds hold four logic frames: the
  // normal timer calls in the midst of them, at 3, while the battle timer calls for 1 and 2 when
  // the count has already reached 4.
  for (uint64_t frame : {2, 1, 2}) battle.Register(frame);
  for (uint64_t frame : {3, 9}) normal.Register(frame);
  Frames(1, 0.21f);
  EXPECT_THAT(calls, ElementsAre("normal 3 at 3", "battle 1 at 4", "battle 2 at 4"));
  normal.Register(1);  // is over
  Frames(1, 0.05f);
  EXPECT_EQ(calls.back(), "normal 1 at 5");

  struct Leaking : pelm::GameModule {
    void OnUnscaledFixedUpdate(uint64_t) override { throw std::runtime_error("water in the hold"); }
  };
  // The throwing module fails in each of the three ticks, hence three messages, and must not keep
  // the timers after it from their turn.
  The<pelm::GameModules>().RegisterModule("PoolModule", std::make_shared<Leaking>());  // goes before the timers
  normal.Register(6);
  Frames(1, 0.05f);
  for (int tick = 0; tick < 3; ++tick) ExpectLogged("water in the hold");
  EXPECT_EQ(calls.back(), "normal 6 at 6");
}

TEST_F(Game, GoesOnInOtherScenesAndStartsTheScriptsWhenTheResourcesAreThere) {
  tests::StartBundles(
      {{"ui_netconnecting_panel/UI_NetConnecting_Panel.template.json", "{}"}, {"lua_64/Other.lua", ""}});
  GameManager& game = StartUp();
  // With the resources marked as loaded, Init goes on to the scripts. They start in a later frame,
  // so there is no error yet right after Init; Main.lua is left out of the bundles to make that
  // start fail.
  pelm::ResourceManager::GetInst().ResourceLoadOk = true;
  game.Init();
  EXPECT_TRUE(errors.empty());
  Frames(1, 0);
  ExpectLogged("cannot open Main.lua");
  EXPECT_FALSE(GameManager::initialize);
  game.Init();
  Frames(1, 0);
  ExpectLogged("cannot open Main.lua");  // it has tried again

  files["scenes/Scenes_Town.scene.json"] = "[]";
  The<engine::SceneFiles>().Load("Scenes_Town");
  Frames(1, 0.1f);
  EXPECT_EQ(game.GetLogicFrame(), 2);
}

TEST_F(Game, ComesUpInADevelopersScene) {
  tests::StartBundles(
      {{"ui_netconnecting_panel/UI_NetConnecting_Panel.template.json", "{}"}, {"lua_64/Other.lua", ""}});
  Make("GameManager").Add<pelm::Main>();
  Make("test").Add<pelm::TestGame>();
  WaitUntil([] { return GameManager::has_failed; });
  ExpectLogged("cannot open Main.lua");  // the scripts were to start
}

TEST_F(Game, LooksForUpdatesAfterALongPause) {
  files["scenes/Scenes_Launcher.scene.json"] = "[]";
  StartUp();
  // The limit is 600 seconds, which 599 don't reach. In the launcher's scene not even 10'000
  // seconds make the client look.
  struct {
    const char* scene;
    int seconds;
    bool looks;
  } rows[] = {{"Scenes_Town", 599, false}, {"Scenes_Town", 600, true}, {"Scenes_Launcher", 10'000, false}};
  for (const auto& row : rows) {
    The<engine::Scenes>().SetActive(The<engine::Scenes>().Create(row.scene));
    info.clear();
    The<engine::FrameLoop>().SetPaused(true);
    Frames();
    clock->now += std::chrono::seconds(row.seconds);
    The<engine::FrameLoop>().SetPaused(false);
    Frames();
    EXPECT_EQ(std::ranges::count(info, "==========> LoginManager.Instance.JumpToCheckUpdate()"), row.looks);
    EXPECT_THAT(info, Contains("==========> delta " + std::to_string(row.seconds) + ", scene.name " + row.scene));
  }
}

TEST_F(Game, FollowsTheAccountOfThePlatformOnceItIsAwake) {
  StartUp();
  The<engine::FrameLoop>().SetPaused(true);
  Frames();
  // Both flags are raised during the pause and must outlast it, so that a logout reported
  // meanwhile isn't lost.
  pelm::SDKManager::isLogoutSucc = pelm::SDKManager::isSwitchAcc = true;
  Frames();
  EXPECT_TRUE(pelm::SDKManager::isLogoutSucc);
  The<engine::FrameLoop>().SetPaused(false);
  Frames();
  EXPECT_FALSE(pelm::SDKManager::isLogoutSucc || pelm::SDKManager::isSwitchAcc);
}

TEST_F(Game, EndsAChangeOfScenesWithTheReset) {
  files["scenes/Town.scene.json"] = files["scenes/Scenes_Launcher.scene.json"] = "[]";
  GameManager& game = StartUp();
  bool is_ready = false, was_shown = false;
  const auto go = [&] {
    auto& scheduler = pelm::SceneSchedulerNative::Instance()->Core();
    scheduler.NeedLoading = false;
    scheduler.AddScene(1, "Town");
    scheduler.RegisterLuaCallback({}, engine::Callable([&] { was_shown = true; }));
    // While is_ready is false the scheduler holds the change after Town has loaded and before it
    // is shown. The reset has to drop that waiting change: is_ready then turns true, and a change
    // left over would still set was_shown.
    scheduler.RegisterLuaCheckLoading(engine::Callable([&](std::vector<std::string>) { return is_ready; }), 0);
    scheduler.Goto(1);
    WaitUntil([] { return The<engine::Scenes>().IsLoaded("Town"); });
    Frames(3);
  };
  go();
  const auto reset = game.StartRoutine(game.Reset());
  WaitUntil([&] { return reset.IsDone(); });
  The<engine::SceneFiles>().Load("Scenes_Launcher");
  is_ready = true;
  Frames(3);
  EXPECT_FALSE(was_shown);

  go();
  EXPECT_TRUE(was_shown) << "the next game begins anew";
}

// Waits for nothing, but the co_return makes it a coroutine, as a step of the restart has to be.
static engine::Routine AskForTown() {
  The<engine::SceneFiles>().LoadLater("Town");
  co_return;
}

TEST_F(Game, DoesntReplaceTheLauncherWithASceneItHasAskedForBefore) {
  files["scenes/Town.scene.json"] = files["scenes/Scenes_Launcher.scene.json"] = "[]";
  StartUp();
  The<pelm::AboveUpdate>().reset_game = &AskForTown;
  The<engine::Routines>().Start(pelm::LaunchManager::Instance().Restart());
  Frames(3);
  EXPECT_EQ(The<engine::Scenes>().Active().Name(), "Scenes_Launcher");
}

TEST_F(Game, IsResetAsAWholeEvenIfAStepFails) {
  GameManager& game = StartUp();
  Frames(1, 0.11f);
  auto& timer = pelm::Module<pelm::NormalScriptTimer>();
  timer.Register(4);
  bool was_called = false;
  pelm::ScriptTimer::RegisterOnTimeCallback([&](double, bool) { was_called = true; });
  GameManager::initialize = true;
  pelm::GameHomeSceneControl::IsFirstEnterHome() = false;
  game.SetTimeScale(0);
  pelm::OrmunBattleEngine::Pause(true);
  AppFacade::Instance().RemoveManager("LuaManager");
  AppFacade::Instance().AddManager("LuaManager", Make("no scripts"));  // so the steps that need them will fail

  auto reset = game.StartRoutine(game.Reset());
  // The reset spreads over three frames, and initialize is still true after two of them.
  Frames(2, 0);
  EXPECT_TRUE(GameManager::initialize);
  Frames(1, 0);
  EXPECT_TRUE(reset.IsDone());
  EXPECT_FALSE(GameManager::initialize);
  EXPECT_TRUE(pelm::GameHomeSceneControl::IsFirstEnterHome());
  EXPECT_EQ(game.GetTimeScale(), 1);
  EXPECT_EQ(The<engine::Clock>().TimeScale(), 1);
  EXPECT_FALSE(pelm::OfVisit<pelm::GameClock>().is_battle_paused);
  for (int step = 0; step < 2; ++step) ExpectLogged("A step of the game's reset");

  // The count goes on through the reset: 0.11 seconds gave 2 logic frames with 0.01 left over, and
  // 0.2 give 4 more. Frame 4 is thus passed, and was_called shows that its registration is gone.
  Frames(1, 0.2f);
  EXPECT_EQ(game.GetLogicFrame(), 6);
  EXPECT_FALSE(was_called);
  AppFacade::Instance().RemoveManager("LuaManager");
}

}  // namespace
