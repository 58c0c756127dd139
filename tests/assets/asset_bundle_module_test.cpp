/*
 * Drives AssetBundleModule through small packages that the tests write from inline files. Start
 * packs the files and returns the module's instance. Most requests are answered through callbacks,
 * so a test waits until a variable set by the callback shows the answer. Unloading is tested with
 * a clock that the test moves and with CleanUp, which plays the part of a scene change. Failures
 * are expected behaviour too, matched by ExpectLogged after the step that causes them. The last
 * test works without the module and counts holders on a LoadedAB directly.
 */
#include "assets/asset_bundle_module.h"

#include <gmock/gmock.h>

#include "config/texts/language_mgr.h"
#include "engine/asset/data_file.h"
#include "engine/asset/template.h"
#include "engine/audio/sound_clip.h"
#include "engine/base/later.h"
#include "engine/material/image_file.h"
#include "engine/material/sprite.h"
#include "engine/register.h"
#include "engine/scene/scene_files.h"
#include "scene/scheduler/scene_scheduler_native.h"
#include "script/ui/ui_manager.h"
#include "tests/support/bundles.h"
#include "tests/support/places.h"
#include "tests/support/world.h"

namespace {

using engine::SceneObject;
using engine::The;
using pelm::AssetBundleModule;
using pelm::AssetBundleReleaseMode;
using pelm::LoadedAB;
using pelm::LoadedABType;
using testing::ElementsAre;

/// Real time that the test moves.
class TestClock : public engine::Clock {
 public:
  double real_time = 100;
  double RealTime() const override { return real_time; }
};

class BundleModule : public tests::World {
 protected:
  BundleModule() { engine::RegisterEngine(); }

  /// "shop" needs "common", which needs "base".
  const tests::BundleFiles shop = {
      {"base/Frame.template.json", "{}"},
      {"common/Button.template.json", R"({"template": "base/Frame"})"},
      {"shop/Shop.template.json", R"({"children": [{"name": "Ok", "template": "common/Button"}]})"},
      {"shop/Row.template.json", "{}"}};

  // Comes before the helpers below in a test: GetInst is null until the bundles have been started,
  // and the helpers dereference it.
  AssetBundleModule& Start(const tests::BundleFiles& files) {
    tests::StartBundles(files);
    return *AssetBundleModule::GetInst();
  }
  bool IsLoaded(const std::string& name) {
    return AssetBundleModule::GetInst()->GetLoadedAssetBundle(name + ".ormun3d") != nullptr;
  }
  // A null object doesn't count as done, so this suits only prefabs that can be loaded. The
  // callback writes to a local variable, which is why the method must wait before it returns.
  void Load(const std::string& prefab) {
    bool is_done = false;
    AssetBundleModule::GetInst()->LoadPrefabAsync(prefab, [&](SceneObject* object) { is_done = object; });
    WaitUntil([&] { return is_done; });
  }
  /// What a change of scenes does that cleans up the memory.
  void CleanUp() {
    // The flag is static and not part of the module, so it is lowered again once both calls are
    // through.
    pelm::BundleTable::IsGCInThisLoading = true;
    AssetBundleModule::GetInst()->ReleaseDependenceOnChangeScene();
    AssetBundleModule::GetInst()->CheckDelayRemoveAB();
    pelm::BundleTable::IsGCInThisLoading = false;
  }

  // Stands in for the engine's clock, so delays measured in real time pass only when a test adds
  // to real_time.
  engine::Replaced<engine::Clock, TestClock> clock;
};

TEST_F(BundleModule, LargePicturesAreFinishedBeforeTheyAreHandedOut) {
  AssetBundleModule& bundles =
      Start({{"sea/Sea.png", engine::WritePng(engine::Texture(1000, 1000, {0, 0, 255, 255}))}});
  std::shared_ptr<engine::SharedObject> sea;
  bool is_finished = false;
  // The state is read inside the callback, at the moment of the hand-over. Read after the wait, it
  // could have changed in the meantime and would prove nothing.
  auto take = [&](const auto& asset) { sea = asset, is_finished = engine::Outstanding().IsThere(); };
  bundles.LoadAssetAsync("sea.ormun3d", "Sea", LoadedABType::UNLOAD_BY_DEPENDENCES, take, "",
                         engine::Type::Of<engine::Texture>());
  WaitUntil([&] { return sea != nullptr; });
  EXPECT_TRUE(is_finished);
}

TEST_F(BundleModule, HandsOutTemplatesOnceTheirBundlesAreThere) {
  EXPECT_EQ(AssetBundleModule::GetInst(), nullptr);
  AssetBundleModule& bundles = Start(shop);
  // The synchronous call doesn't fetch a bundle by itself. While shop.ormun3d isn't loaded it
  // returns null and logs the bundle and the prefab.
  EXPECT_EQ(bundles.LoadPrefabSync("Shop"), nullptr);
  ExpectLogged("must preload before use this method:shop.ormun3d,Shop");

  std::vector<std::string> calls;
  SceneObject *first = nullptr, *second = nullptr;
  // Case doesn't matter in prefab names: "SHOP" and "Shop" must yield the same object. The answers
  // come in the order of the requests, even for three prefabs of one bundle.
  bundles.LoadPrefabAsync("SHOP", [&](SceneObject* prefab) { first = prefab, calls.push_back("first"); });
  bundles.LoadPrefabAsync("Shop", [&](SceneObject* prefab) { second = prefab, calls.push_back("second"); });
  bundles.LoadPrefabAsync("row", [&](SceneObject*) { calls.push_back("row"); });
  EXPECT_TRUE(bundles.IsLoadingAB());
  EXPECT_TRUE(calls.empty());
  // True means that something is still loading and the listener will be called, after the
  // callbacks of the loads themselves. With nothing left to load, the same call below returns
  // false and drops its listener.
  EXPECT_TRUE(bundles.CheckAndListenLoadFinish([&] { calls.push_back("finished"); }));
  WaitUntil([&] { return !bundles.IsLoadingAB(); });
  EXPECT_THAT(calls, ElementsAre("first", "second", "row", "finished"));
  ASSERT_TRUE(first);
  EXPECT_EQ(first, second);
  EXPECT_EQ(first->Child(0).name, "Ok");
  EXPECT_EQ(bundles.LoadPrefabSync("shop"), first);

  // The bundle is there by now, so the callback runs inside the call and no wait is needed before
  // looking at its effect.
  bundles.LoadPrefabAsync("Shop", [&](SceneObject*) { calls.push_back("at once"); });
  EXPECT_EQ(calls.back(), "at once");
  EXPECT_FALSE(bundles.CheckAndListenLoadFinish([] { ADD_FAILURE(); }));
}

TEST_F(BundleModule, LetsGoWhatNobodyHolds) {
  AssetBundleModule& bundles = Start(shop);
  bundles.ReleaseMode = AssetBundleReleaseMode::IMMEDIATELY;
  // Shop and Row lie in the same bundle, so these two loads leave shop.ormun3d with two holders,
  // and both must be released before it can go.
  Load("Shop");
  Load("Row");
  EXPECT_TRUE(IsLoaded("shop") && IsLoaded("common") && IsLoaded("base"));
  bundles.ReleaseResource("Shop", "", true);
  // Time alone frees nothing: 20 is more than the 15 that suffice further down, but one holder is
  // left.
  clock->real_time += 20;
  CleanUp();
  EXPECT_TRUE(IsLoaded("shop")) << "two have asked for it";

  bundles.ReleaseResource("Row", "", true);
  CleanUp();
  EXPECT_TRUE(IsLoaded("shop")) << "it may be wanted again";
  // The delay runs from the last release. That happened at 120, where a clean-up still keeps the
  // bundle; at 135 it goes, and common and base go with it because nothing else needs them.
  clock->real_time += 15;
  CleanUp();
  EXPECT_FALSE(IsLoaded("shop") || IsLoaded("common") || IsLoaded("base"));
  EXPECT_TRUE(IsLoaded("lua_config_client")) << "that stays";
  bundles.RemoveAssetBundle("shop.ormun3d");
  ExpectLogged("[RemoveAssetBundleBundle]no this loaded bundle:shop.ormun3d");
}

TEST_F(BundleModule, GoesOnWithoutBundlesThatCannotBeRead) {
  AssetBundleModule& bundles = Start(shop);
  // The file is spoilt only after Start has packed it, so the package still counts common among
  // the bundles that shop needs.
  const std::string file = The<engine::Folders>().package + "/Android/common.ormun3d";
  ASSERT_EQ(engine::WriteFile(file, "no bundle"), "");
  std::vector<std::string> calls;
  bundles.LoadAssetBundle("common.ormun3d", "test", LoadedABType::UNLOAD_BY_DEPENDENCES,
                          [&](const auto& bundle) { calls.push_back(bundle ? "there" : "none"); });
  bundles.LoadPrefabAsync("Row", [&](SceneObject* row) { calls.push_back(row ? "row" : "no row"); });
  WaitUntil([&] { return !bundles.IsLoadingAB(); });
  // A failed load still calls back, with null, so nobody waits forever. Row lies in shop, which
  // needs the broken common, and it arrives nevertheless.
  EXPECT_THAT(calls, ElementsAre("none", "row"));
  ExpectLogged("common.ormun3d: this is no bundle");

  // A prefab that no bundle contains is only logged, under its name in lower case, and its
  // callback isn't called.
  bundles.LoadPrefabAsync("Nothing", [&](SceneObject*) { ADD_FAILURE(); });
  ExpectLogged("[LoadPrefabAsync]no this prefab:nothing");
}

TEST_F(BundleModule, ReportsBundlesThatNeedEachOther) {
  // Neither child has a template. The strings "b/b" and "a/A" match files of the other bundle, and
  // that is enough to make each bundle need the other.
  AssetBundleModule& bundles = Start({{"a/A.template.json", R"({"children": [{"name": "b/b"}]})"},
                                      {"b/b.txt", ""},
                                      {"b/B.template.json", R"({"children": [{"name": "a/A"}]})"}});
  // Each bundle would have to wait for the other here. The load must end all the same, with both
  // loaded and the circle logged.
  Load("A");
  ExpectLogged("b.ormun3d and a.ormun3d need each other");
  EXPECT_TRUE(IsLoaded("a") && IsLoaded("b"));
  bundles.RemoveAssetBundle("a.ormun3d");
  CleanUp();
  EXPECT_FALSE(IsLoaded("a"));
}

TEST_F(BundleModule, FindsScriptsAndTablesByTheirPath) {
  // Decides which of the two variants of lua_config_string answers below: the .en one with
  // "harbour", not the .cn one.
  pelm::LanguageMgr::Instance().SetSavedLanguage("English");
  AssetBundleModule& bundles = Start({{"lua_64/Main.lua", "main"},
                                      {"lua_a_b_64/c.lua", "c"},
                                      {"lua_config_ui/Colors.json", "\xEF\xBB\xBF[]"},
                                      {"lua_config_string.en/words.json", "\"harbour\""},
                                      {"lua_config_string.cn/words.json", "\"港\""}});
  EXPECT_EQ(bundles.LoadLua("Main"), "main");
  // The folders of a script become part of the bundle's name: "a/b/c.lua" is c.lua in lua_a_b_64,
  // while "Main", without a folder, is in lua_64.
  EXPECT_EQ(bundles.LoadLua("a/b/c.lua"), "c");
  // The bundle exists and only the file is missing, so there is no log entry. For "missing/c"
  // below the bundle itself isn't loaded, and that is logged.
  EXPECT_EQ(bundles.LoadLua("a/b/d"), std::nullopt);
  // As a string the table loses its byte order mark; LoadConfigBytes returns the same file with
  // the mark still in front.
  EXPECT_EQ(bundles.LoadConfigString("ui/Colors", ".json"), "[]");
  EXPECT_EQ(bundles.LoadConfigBytes("ui/Colors", ".json"), "\xEF\xBB\xBF[]");
  EXPECT_EQ(bundles.LoadConfigString("string/words", ".json"), "\"harbour\"");
  EXPECT_EQ(bundles.LoadLua("missing/c"), std::nullopt);
  ExpectLogged("[LoadAssetBundleSync]must preload before use this method:lua_missing_64.ormun3d,c.lua");
}

TEST_F(BundleModule, ReadsAllPicturesOfABundleAndKeepsThemUntilTheSceneChanges) {
  const std::string picture = engine::ReadFile(tests::Places::Sample() + "/bundles/icons/Fish.png").bytes;
  // The table is stored by columns: number 1 is Fish and 2 is Anchor, both in Icons. Number 3
  // names Whale, for which there is no picture, to provoke the failure below.
  AssetBundleModule& bundles = Start({{"icons/Fish.png", picture},
                                      {"icons/Anchor.png", picture},
                                      {"lua_config_client/ABFileConfigHead.json",
                                       R"({"id": [1, 2, 3], "ab_name": ["Icons", "Icons", "Icons"],
                                           "asset_name": ["Fish", "Anchor", "Whale"]})"}});
  bundles.ReleaseMode = AssetBundleReleaseMode::IMMEDIATELY;
  pelm::UIManager::GetInst()->LoadUIConfig();
  std::shared_ptr<engine::Sprite> fish, anchor;
  bundles.LoadSprite(0, 1, [&](auto sprite) { fish = sprite; });
  WaitUntil([&] { return fish != nullptr; });
  EXPECT_EQ(fish->name, "Fish");
  // No wait follows, because the callback must run inside the call: the first request has already
  // read all pictures of the bundle.
  bundles.LoadSprite(0, 2, [&](auto sprite) { anchor = sprite; });
  EXPECT_TRUE(anchor) << "it came with the first";

  // Starts as true so that only a callback with a null sprite can end the wait.
  bool has_whale = true;
  bundles.LoadSprite(0, 3, [&](auto sprite) { has_whale = sprite != nullptr; });
  WaitUntil([&] { return !has_whale; });
  ExpectLogged("[LoadSprite] sprite load error:icons.ormun3d,Whale");

  // One release is enough here although three sprites were asked for, and the clock needn't move
  // before the bundle goes.
  bundles.ReleaseResource("icons", "", false);
  CleanUp();
  EXPECT_FALSE(IsLoaded("icons"));
  EXPECT_EQ(fish->rect.width, 64) << "who shows it keeps it";
}

TEST_F(BundleModule, BringsSoundsAndScenes) {
  const std::string click = engine::ReadFile(tests::Places::Sample() + "/bundles/se/Click.wav").bytes;
  AssetBundleModule& bundles = Start({{"se/Click.wav", click},
                                      {"song/Song.wav", click},
                                      {"scenes_town/Scenes_Town.scene.json", "[{\"name\": \"Town\"}]"}});
  EXPECT_TRUE(bundles.LoadSE("Click"));
  std::shared_ptr<engine::SoundClip> song;
  bundles.LoadBGM("Song", [&](auto clip) { song = clip; });
  bool has_scene = false;
  bundles.LoadSceneAsync("Scenes_Town", [&] { has_scene = true; });
  WaitUntil([&] { return song && has_scene; });
  // Loading the bundle only makes the scene available; its objects exist once SceneFiles has
  // loaded it.
  EXPECT_TRUE(The<engine::SceneFiles>().Load("Scenes_Town"));
  EXPECT_TRUE(The<engine::Scenes>().FindObject("Town"));
  bundles.ReleaseResource("Scenes_Town", "", false);
  EXPECT_FALSE(IsLoaded("scenes_town")) << "scenes don't wait for a clean-up";
}

TEST_F(BundleModule, ForgetsEverythingWhenItIsReset) {
  AssetBundleModule& bundles = Start(shop);
  // This request is still open when the module is reset. Its callback must not run in the frames
  // that follow.
  bundles.LoadPrefabAsync("Shop", [](SceneObject*) { ADD_FAILURE(); });
  bundles.AssetBundleModuleReset();
  Frames(3);
  // Even lua_config_client goes, which an ordinary clean-up leaves loaded.
  EXPECT_FALSE(bundles.IsLoadingAB() || IsLoaded("shop") || IsLoaded("lua_config_client"));
}

// Makes a bundle from bytes in memory, so that holders can be counted without a package. Its name
// "x" turns up in the log messages.
std::shared_ptr<LoadedAB> MakeLoaded(LoadedABType type) {
  auto file = engine::BundleFile::FromBytes(engine::BundleFile::Write({"x", "x", false, {}}));
  return std::make_shared<LoadedAB>(std::make_shared<engine::Bundle>(std::move(file)), type);
}

TEST_F(BundleModule, CountsWhoHoldsABundle) {
  const std::string root = LoadedAB::RootReference;
  auto bundle = MakeLoaded(LoadedABType::UNLOAD_BY_DEPENDENCES);
  // Holds are counted, not just noted by name: these are four. Each removal tells whether nobody
  // is left, so with 3, 2 and 1 remaining the answer is false, and only the fourth gives true.
  for (const std::string& holder : {root, root, std::string("panel"), std::string("panel")})
    bundle->AddDependenciesBy(holder);
  EXPECT_FALSE(bundle->RemoveDependenciesBy(root));
  EXPECT_FALSE(bundle->RemoveDependenciesBy(root));
  EXPECT_FALSE(bundle->RemoveDependenciesBy("panel"));
  EXPECT_TRUE(bundle->RemoveDependenciesBy("panel"));
  // An unknown holder is logged, but the answer is still true, since nobody holds the bundle.
  EXPECT_TRUE(bundle->RemoveDependenciesBy("nobody"));
  ExpectLogged("no this dependencies by, bundle:x, dependencies by:nobody");
  bundle->AddDependenciesBy("");
  ExpectLogged("_sDependenciesBy is empty:x");

  bundle = MakeLoaded(LoadedABType::RELEASE_ROOT_ON_CHANGE_SCENE);
  EXPECT_FALSE(bundle->RemoveDependenciesBy(root));
  bundle->AddDependenciesBy("panel");
  // Gives up the root's hold, but "panel" still holds the bundle, so the answer is false until
  // that goes as well.
  EXPECT_FALSE(bundle->RemoveRootReference());
  EXPECT_TRUE(bundle->RemoveDependenciesBy("panel"));

  bundle = MakeLoaded(LoadedABType::RESIDENT);
  bundle->AddDependenciesBy("panel");
  // A resident bundle doesn't become free even when its last named holder leaves.
  EXPECT_FALSE(bundle->RemoveDependenciesBy("panel"));
}

}  // namespace
