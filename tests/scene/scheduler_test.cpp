/*
 * Drives the scene scheduler through whole changes of scene and checks what is active, what can be
 * found, what was told and what was logged. One group of tests speaks to it in script, with scenes
 * written as text into a table of files; the other calls its core directly, with panels on the
 * screen. A change may take several frames, so a test starts it and lets frames pass until the
 * core is no longer busy. What the callbacks tell gathers in one string, which has to be emptied
 * between checks, or old words would count as new.
 */
#include "scene/scheduler/scene_scheduler_native.h"

#include <gmock/gmock.h>

#include "assets/asset_bundle_module.h"
#include "engine/base/random.h"
#include "engine/object/scenes.h"
#include "engine/ui/graphics/text.h"
#include "tests/support/bundles.h"
#include "tests/support/commands.h"
#include "tests/support/panels.h"
#include "tests/support/script_world.h"

namespace {

using engine::The;
using pelm::SceneSchedulerNative;

class SceneScheduler : public tests::ScriptWorld {
 protected:
  // Groups 1 and 2 share People, so a change between them has to hide one scene and keep the
  // other. Group 3 names a scene that has no file, for the tests of failure. The component is
  // added before the script runs, since the script talks to it at once.
  SceneScheduler() {
    files["scenes/Town.scene.json"] =
        R"([{ "name": "Quay", "children": [{ "name": "Lamp" }] }, { "name": "UICanvas" }])";
    files["scenes/People.scene.json"] = R"([{ "name": "Crowd" }])";
    files["scenes/Isle.scene.json"] = R"([{ "name": "Palm" }])";
    Make("scheduler").Add<SceneSchedulerNative>();
    // Say returns a function that adds its word to the story, so the order of the callbacks can be
    // read from one string. The script's Go only starts a change and returns; the Go of the
    // fixture also waits for its end.
    Run(R"(
      for alias, scenes in pairs({ [1] = { "Town", "People" }, [2] = { "Isle", "People" }, [3] = { "Nowhere" } }) do
        for _, name in ipairs(scenes) do SceneSchedulerNative.AddScene(alias, name) end
        SceneSchedulerNative.SetMainScene(alias, scenes[1])
      end
      SceneSchedulerNative.SetNeedLoading(false, false)
      story = ""
      function Say(what) return function() story = story .. what .. " " end end
      function Go(alias) SceneSchedulerNative.Goto(alias, Say("loaded"), Say("shown"), nil, 0) end)");
  }

  void Go(int alias) {
    Run("Go(" + std::to_string(alias) + ")");
    WaitUntil([] { return !SceneSchedulerNative::Instance()->Core().IsBusy(); });
  }
  // Reads and empties the story in one step, so the next check sees only what was told since.
  std::string Story() { return Run("local told = story; story = ''; return told").As<std::string>(); }
  static std::string Active() { return The<engine::Scenes>().Active().Name(); }
  // Finds only what is shown: an object of a hidden scene gives false here, though the scheduler's
  // own Find still returns it.
  static bool IsShown(const char* path) { return The<engine::Scenes>().FindObject(path) != nullptr; }
};

TEST_F(SceneScheduler, ShowsTheScenesOfAGroupAndKeepsTheOthersHidden) {
  Go(1);
  EXPECT_EQ(Story(), "loaded shown ");
  EXPECT_EQ(Active(), "Town");
  EXPECT_TRUE(IsShown("Quay/Lamp") && IsShown("Crowd"));
  EXPECT_FALSE(IsShown("UICanvas")) << "the client has one of its own";

  // People is in both groups, so Crowd stays in sight while Town gives way to Isle.
  Go(2);
  EXPECT_EQ(Active(), "Isle");
  EXPECT_TRUE(IsShown("Palm") && IsShown("Crowd"));
  EXPECT_FALSE(IsShown("Quay"));
  EXPECT_TRUE(SceneSchedulerNative::Find("/Quay/Lamp")) << "what is hidden can be found";
  EXPECT_EQ(SceneSchedulerNative::Find("Quay/Ghost"), nullptr);
  ExpectLogged("no this gameObject:Quay/Ghost");
  Story();

  // No frame is waited for: both callbacks must have come before the script returns, because the
  // scenes of group 1 were only hidden, not unloaded.
  Run("Go(1)");
  EXPECT_EQ(Story(), "loaded shown ") << "what is loaded is there at once";
  Go(1);
  ExpectLogged("Scene(1) is the current scene");
  Go(4);
  ExpectLogged("to-scene(4) is undefined");
}

// Group 2 can be preloaded and group 3 can't. The failure must be logged and then be done with,
// without holding up a later change.
TEST_F(SceneScheduler, TriesOnceToPreloadWhatIsMissing) {
  Run("SceneSchedulerNative.SetPreloadScene(2) SceneSchedulerNative.SetPreloadScene(3)");
  Go(1);
  for (const char* line : {"nowhere.ormun3d: can't read", "there is no such scene", "There is no scene Nowhere"}) {
    ExpectLogged(line);
  }
  Story();
  // Again without waiting: Isle must have come by preloading, or the story would still be empty
  // here.
  Run("Go(2)");
  EXPECT_EQ(Story(), "loaded shown ") << "there is nothing to load any more";
}

TEST_F(SceneScheduler, WaitsForTheScriptAndTellsHowFarItIs) {
  // The global ready stays false to the end of the test, so this condition never lets the change
  // finish. That it does finish later shows that another condition has taken its place.
  Run("ready = false; SceneSchedulerNative.Goto(1, nil, Say('shown'), function(list) return ready and #list == 1 end, "
      "0.5)");
  Frames(60);
  EXPECT_TRUE(Run("return SceneSchedulerNative.IsBusy()").As<bool>());
  EXPECT_GT(Run("return SceneSchedulerNative.GetLoadProgress()").As<double>(), 0.7);
  Run("Go(2)");
  ExpectLogged("you can NOT go to the specified scene(2)");
  EXPECT_EQ(Story(), "");
  // The main scene is changed while the change is under way, and the new choice counts: People is
  // active at the end, not Town.
  Run("SceneSchedulerNative.SetMainScene(1, 'People')");
  // The wish for group 2 is refused, yet its callback and its condition replace those of the
  // running change to group 1. The condition returns a text, which Lua takes for true, so the
  // change can end and tells only "at last".
  Run("SceneSchedulerNative.Goto(2, nil, Say('at last'), function() return 'ready' end, 0)");
  ExpectLogged("you can NOT go");
  Frames(2);
  EXPECT_EQ(Story(), "at last ") << "a refused wish still says who is told";
  EXPECT_EQ(Active(), "People");
}

TEST_F(SceneScheduler, EndsAtOnceWhenAllIsCleared) {
  // The scheduler is cleared from inside its own callback, in the middle of a change. The change
  // must stop there, so "shown" is never told.
  Run("SceneSchedulerNative.Goto(1, function() SceneSchedulerNative.ClearScene() end, Say('shown'), nil, 0)");
  Frames(10);
  EXPECT_EQ(Story(), "");
  EXPECT_EQ(Active(), "_TEMPSCENE_");
  EXPECT_FALSE(The<engine::Scenes>().IsLoaded("Town"));

  // Clears before a single frame has passed, while Town is still loading. The frames that follow
  // give it time to arrive, and it must not stay.
  Run("SceneSchedulerNative.AddScene(1, 'Town'); Go(1); SceneSchedulerNative.ClearScene()");
  Frames(10);
  EXPECT_FALSE(The<engine::Scenes>().IsLoaded("Town")) << "it was on its way";
  // Clearing has emptied the groups as well, so the scene is added anew before the next change.
  Run("SceneSchedulerNative.AddScene(1, 'Town')");
  Go(1);
  EXPECT_EQ(Active(), "Town");
  EXPECT_FALSE(The<engine::Scenes>().IsLoaded("_TEMPSCENE_"));
  Story();

  for (int when : {1, 2}) {  // by who is asked whether the script is ready, for the first or the second time
    // Each round adds Isle again, as the round before has cleared it. The condition returns
    // nothing until the chosen call; that one clears and then says true. Even this yes must not
    // complete a change that is already given up.
    Run("SceneSchedulerNative.AddScene(2, 'Isle') asked = 0");
    Run("SceneSchedulerNative.Goto(2, nil, Say('shown'), function() asked = asked + 1 if asked == " +
        std::to_string(when) + " then SceneSchedulerNative.ClearScene() return true end end, 0)");
    Frames(10);
    EXPECT_EQ(Story(), "");
    EXPECT_EQ(Active(), "_TEMPSCENE_");
  }
}

// The last callback of a change clears what the change has just shown. The scheduler must come to
// rest and be able to go to the same group afterwards.
TEST_F(SceneScheduler, CanBeClearedByWhoIsToldOfItsEnd) {
  Run("SceneSchedulerNative.Goto(1, nil, function() SceneSchedulerNative.ClearScene() end, nil, 0)");
  WaitUntil([] { return !SceneSchedulerNative::Instance()->Core().IsBusy(); });
  Frames(2);
  Run("SceneSchedulerNative.AddScene(1, 'Town')");
  Go(1);
  EXPECT_EQ(Active(), "Town");
}

TEST_F(SceneScheduler, LoadsAgainWhatIsUnloadedOnTheWayThere) {
  Run("Go(1)");
  WaitUntil([] { return The<engine::Scenes>().IsLoaded("People"); });  // it has just come, and Town before it
  // Takes the scenes of the group away while the change to it is still running. They have to be
  // loaded once more, and the callbacks still come exactly once.
  Run("SceneSchedulerNative.ClearScene(1)");
  WaitUntil([] { return !SceneSchedulerNative::Instance()->Core().IsBusy(); });
  EXPECT_EQ(Story(), "loaded shown ");
  EXPECT_EQ(Active(), "Town");
  EXPECT_TRUE(IsShown("Quay/Lamp") && IsShown("Crowd"));
}

TEST_F(SceneScheduler, GivesBackTheBundlesOfItsScenes) {
  tests::StartBundles({{"cove/Cove.scene.json", R"([{ "name": "Cave" }])"}});
  auto& bundles = *pelm::AssetBundleModule::GetInst();
  const auto has_bundle = [&] { return bundles.GetLoadedAssetBundle("cove.ormun3d") != nullptr; };
  Run("SceneSchedulerNative.AddScene(5, 'Cove')");
  Go(5);
  EXPECT_TRUE(IsShown("Cave") && has_bundle());
  Run("SceneSchedulerNative.ClearScene()");
  EXPECT_FALSE(has_bundle());

  // The clearing comes while the bundle is still loading, which the next check makes sure of.
  // Nobody holds the bundle when it arrives, so it has to be given back then.
  Run("SceneSchedulerNative.AddScene(5, 'Cove') Go(5) SceneSchedulerNative.ClearScene()");
  EXPECT_TRUE(bundles.IsLoadingAB());
  WaitUntil([&] { return !bundles.IsLoadingAB(); });
  EXPECT_FALSE(has_bundle()) << "it came when nobody wanted it any more";
}

// Mixes changes, partial and full clearing and pauses of varying length. The script's Go doesn't
// wait, so a step often falls into the middle of an earlier change. The fixed seed makes a failing
// run repeatable.
TEST_F(SceneScheduler, StaysSoundWhateverIsAskedOfIt) {
  const auto add = [&] { Run("SceneSchedulerNative.AddScene(1, 'Town') SceneSchedulerNative.AddScene(2, 'Isle')"); };
  const auto count = [] {
    return std::pair(The<engine::Scenes>().Loaded().size(), The<engine::Scenes>().Roots().size());
  };
  // The counts are taken after clearing and adding, the same state that is restored before the
  // final comparison. Otherwise a difference would prove nothing.
  Run("SceneSchedulerNative.ClearScene()"), add();
  const auto before = count();
  auto& random = The<engine::Random>();
  random.Seed(5);
  for (int i = 0; i < 500; ++i) {
    const int what = random.Whole(0, 8), alias = random.Whole(1, 3);
    if (what < 4) Run("Go(" + std::to_string(alias) + ")");
    if (what == 4) Run("SceneSchedulerNative.ClearScene(" + std::to_string(alias) + ")");
    if (what == 5) Run("SceneSchedulerNative.ClearScene()"), add();
    Frames(random.Whole(0, 5));
  }
  // Wishes made during a change, or for the group already shown, are refused with a line in the
  // log. That is expected here, so these lines are dropped and others remain.
  const auto is_refusal = [](const std::string& line) {
    return line.find("you can NOT go") != line.npos || line.find("is the current scene") != line.npos;
  };
  std::erase_if(errors, is_refusal);
  std::erase_if(warnings, is_refusal);
  WaitUntil([] { return !SceneSchedulerNative::Instance()->Core().IsBusy(); });
  Run("SceneSchedulerNative.ClearScene()"), add();
  EXPECT_EQ(count(), before) << "something has stayed behind";
  for (int alias : {1, 2, 1}) {
    Go(alias);
    EXPECT_EQ(Active(), alias == 1 ? "Town" : "Isle");
  }
}

/// With the loading panel and the message box of the sample.
class CoveredChange : public tests::SamplePanels {
 protected:
  // Group 2 has a main scene that can't be loaded beside one that can, so a half successful change
  // can be watched.
  CoveredChange() {
    core.AddScene(1, "Guild");
    core.AddScene(2, "Nowhere");
    core.AddScene(2, "Home");
    core.FindGroup(2)->SetMainScene("Nowhere");
  }
  void Go(int alias) {
    const auto tell = [this](const char* what) { return engine::Callable([this, what] { told += what; }); };
    core.RegisterLuaCallback(tell("loaded "), tell("shown "));
    core.Goto(alias);
    WaitUntil([&] { return !core.IsBusy(); });
  }
  // Set up before the body of the constructor runs, which already adds scenes to it.
  pelm::SceneSchedulerCore& core = Make("scheduler").Add<SceneSchedulerNative>().Core();
  std::string told;
};

TEST_F(CoveredChange, LeavesThePlayerWhereTheyAreIfThePlaceCantBeLoaded) {
  Go(1);
  told.clear();
  // The second round shows that a failure leaves nothing behind: the same wish fails in the same
  // way, with a new message box.
  for (int tries = 0; tries < 2; ++tries) {
    Go(2);
    EXPECT_EQ(told, "");
    EXPECT_EQ(The<engine::Scenes>().Active().Name(), "Guild");
    EXPECT_TRUE(Find("Hall"));
    // Room comes from Home, which loads well enough, as the last step shows. It must stay out of
    // sight because its group as a whole has failed.
    EXPECT_FALSE(Find("Room"));
    Frames(2);
    EXPECT_FALSE(Find("UI_Loading_Panel"));
    const auto* text = Find("UI_MessageBox_Local/Node_Dialog/Text_Content");
    ASSERT_TRUE(text);
    EXPECT_EQ(text->Get<engine::Text>()->GetText(), "Failed to load Nowhere. Please try again!");
    Seconds(0.3f);
    EXPECT_EQ(tests::Tell("press Node_Buttons/Button_Ok"), "");
    Frames(2);
    EXPECT_FALSE(Find("UI_MessageBox_Local"));
    ExpectLogged("nowhere.ormun3d: can't read");
    ExpectLogged("there is no such scene");
    ExpectLogged("There is no scene Nowhere");
  }
  core.AddScene(3, "Home");
  Go(3);
  EXPECT_EQ(told, "loaded shown ");
  EXPECT_TRUE(Find("Room"));
}

TEST_F(CoveredChange, UncoversTheScreenWhenAllIsCleared) {
  core.Goto(1);
  // Waits until the panel is really there, or its absence at the end would prove nothing.
  WaitUntil([] { return Find("UI_Loading_Panel") != nullptr; });
  core.Clear();
  Frames(10);
  EXPECT_FALSE(Find("UI_Loading_Panel"));
}

}  // namespace
