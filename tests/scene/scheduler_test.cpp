#include "scene/scheduler/scene_scheduler_native.h"

#include <gmock/gmock.h>

#include "assets/asset_bundle_module.h"
#include "engine/base/random.h"
#include "engine/object/scenes.h"
#include "tests/support/bundles.h"
#include "tests/support/script_world.h"

namespace {

using engine::The;
using pelm::SceneSchedulerNative;

class SceneScheduler : public tests::ScriptWorld {
 protected:
  SceneScheduler() {
    files["scenes/Town.scene.json"] =
        R"([{ "name": "Quay", "children": [{ "name": "Lamp" }] }, { "name": "UICanvas" }])";
    files["scenes/People.scene.json"] = R"([{ "name": "Crowd" }])";
    files["scenes/Isle.scene.json"] = R"([{ "name": "Palm" }])";
    Make("scheduler").Add<SceneSchedulerNative>();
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
  std::string Story() { return Run("local told = story; story = ''; return told").As<std::string>(); }
  static std::string Active() { return The<engine::Scenes>().Active().Name(); }
  static bool IsShown(const char* path) { return The<engine::Scenes>().FindObject(path) != nullptr; }
};

TEST_F(SceneScheduler, ShowsTheScenesOfAGroupAndKeepsTheOthersHidden) {
  Go(1);
  EXPECT_EQ(Story(), "loaded shown ");
  EXPECT_EQ(Active(), "Town");
  EXPECT_TRUE(IsShown("Quay/Lamp") && IsShown("Crowd"));
  EXPECT_FALSE(IsShown("UICanvas")) << "the client has one of its own";

  Go(2);
  EXPECT_EQ(Active(), "Isle");
  EXPECT_TRUE(IsShown("Palm") && IsShown("Crowd"));
  EXPECT_FALSE(IsShown("Quay"));
  EXPECT_TRUE(SceneSchedulerNative::Find("/Quay/Lamp")) << "what is hidden can be found";
  EXPECT_EQ(SceneSchedulerNative::Find("Quay/Ghost"), nullptr);
  ExpectLogged("no this gameObject:Quay/Ghost");
  Story();

  Run("Go(1)");
  EXPECT_EQ(Story(), "loaded shown ") << "what is loaded is there at once";
  Go(1);
  ExpectLogged("Scene(1) is the current scene");
}

TEST_F(SceneScheduler, WaitsForTheScriptAndTellsHowFarItIs) {
  Run("ready = false; SceneSchedulerNative.Goto(1, nil, Say('shown'), function(list) return ready and #list == 1 end, "
      "0.5)");
  Frames(60);
  EXPECT_TRUE(Run("return SceneSchedulerNative.IsBusy()").As<bool>());
  EXPECT_GT(Run("return SceneSchedulerNative.GetLoadProgress()").As<double>(), 0.7);
  Run("Go(2)");
  ExpectLogged("you can NOT go to the specified scene(2)");
  EXPECT_EQ(Story(), "");
  Run("SceneSchedulerNative.Goto(2, nil, Say('at last'), function() return true end, 0)");
  ExpectLogged("you can NOT go");
  Frames(2);
  EXPECT_EQ(Story(), "at last ") << "a refused wish still says who is told";
}

TEST_F(SceneScheduler, IsFreeAgainWhateverFails) {
  Go(3);
  ExpectLogged("None of the scenes is there");
  Go(4);
  ExpectLogged("to-scene(4) is undefined");
  Go(1);
  EXPECT_EQ(Active(), "Town");
  for (int tries = 0; tries < 2; ++tries) {  // also when it is left, as it isn't loaded yet
    ExpectLogged("nowhere.ormun3d: can't read");
    ExpectLogged("there is no such scene");
    ExpectLogged("There is no scene Nowhere");
  }
}

TEST_F(SceneScheduler, EndsAtOnceWhenAllIsCleared) {
  Run("SceneSchedulerNative.Goto(1, function() SceneSchedulerNative.ClearScene() end, Say('shown'), nil, 0)");
  Frames(10);
  EXPECT_EQ(Story(), "");
  EXPECT_EQ(Active(), "_TEMPSCENE_");
  EXPECT_FALSE(The<engine::Scenes>().IsLoaded("Town"));

  Run("SceneSchedulerNative.AddScene(1, 'Town'); Go(1); SceneSchedulerNative.ClearScene()");
  Frames(10);
  EXPECT_FALSE(The<engine::Scenes>().IsLoaded("Town")) << "it was on its way";
  Run("SceneSchedulerNative.AddScene(1, 'Town')");
  Go(1);
  EXPECT_EQ(Active(), "Town");
  EXPECT_FALSE(The<engine::Scenes>().IsLoaded("_TEMPSCENE_"));
  Story();

  for (int when : {1, 2}) {  // by who is asked whether the script is ready, for the first or the second time
    Run("SceneSchedulerNative.AddScene(2, 'Isle') asked = 0");
    Run("SceneSchedulerNative.Goto(2, nil, Say('shown'), function() asked = asked + 1 if asked == " +
        std::to_string(when) + " then SceneSchedulerNative.ClearScene() return true end end, 0)");
    Frames(10);
    EXPECT_EQ(Story(), "");
    EXPECT_EQ(Active(), "_TEMPSCENE_");
  }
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

  Run("SceneSchedulerNative.AddScene(5, 'Cove') Go(5) SceneSchedulerNative.ClearScene()");
  EXPECT_TRUE(bundles.IsLoadingAB());
  WaitUntil([&] { return !bundles.IsLoadingAB(); });
  EXPECT_FALSE(has_bundle()) << "it came when nobody wanted it any more";
}

TEST_F(SceneScheduler, StaysSoundWhateverIsAskedOfIt) {
  const auto add = [&] { Run("SceneSchedulerNative.AddScene(1, 'Town') SceneSchedulerNative.AddScene(2, 'Isle')"); };
  const auto count = [] {
    return std::pair(The<engine::Scenes>().Loaded().size(), The<engine::Scenes>().Roots().size());
  };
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

}  // namespace
