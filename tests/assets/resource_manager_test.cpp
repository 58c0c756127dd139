/*
 * Checks how ResourceManager loads prefabs and configs and when it lets their bundles go. Requests
 * and releases are counted for each prefab, and Start sets the bundle module to unload at once, so
 * IsLoaded shows directly whether anybody still holds a bundle. Requests are answered later: a
 * test asks, calls Finish to let the loading end, and then compares the number of answers. Pools
 * and figures are built on the same counting.
 */
#include "assets/resource_manager.h"

#include <gmock/gmock.h>

#include "actor/figure/figures.h"
#include "actor/figure/ormun_actor_ctrl.h"
#include "assets/asset_bundle_module.h"
#include "engine/data/md5.h"
#include "framework/facade/app_facade.h"
#include "game/game_manager.h"
#include "scene/scheduler/scene_scheduler_native.h"
#include "tests/support/bundles.h"
#include "tests/support/world.h"

namespace {

using engine::Object;
using pelm::AssetBundleModule;
using pelm::PoolModule;
using pelm::PoolRootType;
using pelm::ResourceManager;

class Resources : public tests::World {
 protected:
  // A method and not a constructor, as some tests need other bundles or have to see the state
  // before anything is loaded.
  void Start() {
    // Boat lies in a bundle with another name, so releasing it only works if the bundle is looked
    // up by the prefab.
    tests::StartBundles({{"ship/Ship.template.json", R"({"children": [{"name": "Body"}]})"},
                         {"fleet/Boat.template.json", "{}"},
                         {"ui_chart_panel/UI_Chart_Panel.template.json", "{}"}});
    pelm::GameManager::initialize = true;  // without scripts
    Make("GameManager");
    pelm::AppFacade::Instance().AddManager<pelm::GameManager>("GameManager");
    AssetBundleModule::GetInst()->ReleaseMode = pelm::AssetBundleReleaseMode::IMMEDIATELY;
    pelm::BundleTable::IsGCInThisLoading = true;  // what nobody holds goes at once
  }
  static PoolModule& Pools() { return pelm::Module<PoolModule>(); }
  static bool IsLoaded(const std::string& bundle) {
    return AssetBundleModule::GetInst()->GetLoadedAssetBundle(bundle + ".ormun3d") != nullptr;
  }
  // Callbacks come during these frames, so expectations about answers belong after this call.
  void Finish() {
    WaitUntil([] { return !AssetBundleModule::GetInst()->IsLoadingAB(); });
  }
  int answers = 0;
  // A callback that brings null isn't counted, so a failed load shows up as a missing answer.
  ResourceManager::Callback count = [this](Object* thing) { answers += thing != nullptr; };
};

TEST_F(Resources, TellAllWhoWaitForTheStart) {
  tests::PackBundles({});
  std::string calls;
  auto& manager = ResourceManager::GetInst();
  // Both callers come while the loading is under way and are told in their order once it ends. The
  // third comes afterwards and is called before LoadResource returns.
  manager.LoadResource([&] { calls += "a"; });
  manager.LoadResource([&] { calls += "b"; });
  EXPECT_TRUE(manager.ResourceLoading);
  EXPECT_EQ(calls, "");
  WaitUntil([&] { return manager.ResourceLoadOk; });
  manager.LoadResource([&] { calls += "c"; });
  EXPECT_EQ(calls, "abc");
  EXPECT_FALSE(manager.ResourceLoading);
}

TEST_F(Resources, AreGivenBackOnceForEachRequest) {
  Start();
  // The returned number identifies the request and is what CloseCallBack takes.
  EXPECT_EQ(ResourceManager::LoadPrefabAsync("Boat", count), 1);
  EXPECT_EQ(ResourceManager::LoadPrefabAsync("Boat", count), 2);
  Finish();
  EXPECT_EQ(answers, 2);
  // Two requests need two releases: the first leaves the bundle loaded, the second unloads it, and
  // a third is only logged.
  ResourceManager::ReleaseResource("Boat");
  EXPECT_TRUE(IsLoaded("fleet"));
  ResourceManager::ReleaseResource("Boat");
  EXPECT_FALSE(IsLoaded("fleet")) << "also if the bundle has another name";
  ResourceManager::ReleaseResource("Boat");
  ExpectLogged("[ReleaseResource]not preload this assetbundle:Boat");

  ResourceManager::LoadPrefabAsync("Boat", count);
  // A release that overtakes its request must still count, or the bundle would stay loaded with no
  // one to release it.
  ResourceManager::ReleaseResource("Boat");  // before it is there
  Finish();
  EXPECT_FALSE(IsLoaded("fleet"));

  ResourceManager::LoadPrefabAsync("UI_Chart_Panel", count);
  Finish();
  EXPECT_TRUE(IsLoaded("ui_chart_panel"));
  ResourceManager::ReleaseResource("UI_Chart_Panel");
  EXPECT_FALSE(IsLoaded("ui_chart_panel"));
}

TEST_F(Resources, OfRequestsThatWereGivenUpGoAtOnce) {
  Start();
  const int given_up = ResourceManager::LoadPrefabAsync("Boat", count);
  // Giving up a request both silences its callback and gives back its share of the bundle, so no
  // ReleaseResource follows.
  ResourceManager::CloseCallBack(given_up);
  // No request has this number, and closing it must not disturb the others.
  ResourceManager::CloseCallBack(77);
  Finish();
  EXPECT_EQ(answers, 0);
  EXPECT_FALSE(IsLoaded("fleet"));

  ResourceManager::LoadPrefabAsync("Boat", count);
  // Only the second of two requests is closed, so one answer arrives and one share keeps the
  // bundle.
  ResourceManager::CloseCallBack(ResourceManager::LoadPrefabAsync("Boat", count));
  Finish();
  EXPECT_EQ(answers, 1);
  EXPECT_TRUE(IsLoaded("fleet")) << "the other one still wants it";

  ResourceManager::LoadPrefabAsync("Ship", [](Object*) { ADD_FAILURE(); });
  // Reset forgets the waiting callback, which would fail the test if it ran, and starts the
  // numbers at 1 again.
  ResourceManager::Reset();
  EXPECT_EQ(ResourceManager::LoadPrefabAsync("Ship", count), 1);
  Finish();
  EXPECT_EQ(answers, 2);
}

TEST_F(Resources, BecomePoolsAndFigures) {
  Start();
  engine::Table names = engine::Table::Make();
  // The key is the prefab and the value the root that its pool belongs to.
  names.Set("Boat", static_cast<int>(PoolRootType::SKILL));
  ResourceManager::PreloadPrefabListAsync(names, count);
  Finish();
  // One answer for the whole list, not one for each prefab.
  EXPECT_EQ(answers, 1);
  EXPECT_TRUE(Pools().CheckPoolExist("Boat"));
  // Clearing removes the pool and also gives back the share of the bundle that preloading took.
  ResourceManager::ClearPoolByList(names);
  EXPECT_FALSE(Pools().CheckPoolExist("Boat"));
  EXPECT_FALSE(IsLoaded("fleet"));

  // The expectations below show how this is read: force 2, a position, the direction (1, 0) along
  // x, and a size in percent, where 150 becomes a scale of 1.5.
  const pelm::Figure figure{1, 2, {3, 0, 4}, 1, 0, "Ship", 150};
  // Without Async nothing is loaded on demand: the prefab must have been preloaded, or the answer
  // is null with a trail of log entries.
  EXPECT_EQ(pelm::CreateFigure(figure), nullptr);
  ExpectLogged("pool not exist:Ship");
  ExpectLogged("[LoadAssetBundleSync]must preload");
  ExpectLogged("null == kPrefab : Ship");
  ExpectLogged("CreateActor:kPool == null");

  // A Ref turns false when its object is destroyed, which the end of the test relies on; a plain
  // pointer would dangle.
  engine::Ref<pelm::OrmunActorCtrl> ctrl;
  pelm::CreateFigureAsync(figure, [&](pelm::OrmunActorCtrl* created) { ctrl = created; });
  Finish();
  ASSERT_TRUE(ctrl);
  EXPECT_EQ(ctrl->ForceID, 2);
  EXPECT_EQ(ctrl->object().Position(), engine::Vector3(3, 0, 4));
  EXPECT_EQ(ctrl->object().LocalScale(), engine::Vector3(1.5f));
  EXPECT_NEAR(ctrl->object().Forward().x, 1, 1e-5);
  EXPECT_EQ(ctrl->object().Parent(), &pelm::PoolRoot(pelm::PoolRootType::ACTOR));
  ctrl->Release();
  EXPECT_FALSE(ctrl->object().IsActive());
  EXPECT_EQ(pelm::CreateFigure(figure), ctrl.Get()) << "the pool lends it out again";
  // Releasing the prefab also destroys the figure that is lent out at this moment, and its bundle
  // goes with it.
  ResourceManager::ReleaseResource("Ship");
  EXPECT_FALSE(ctrl);
  EXPECT_FALSE(IsLoaded("ship"));
}

TEST_F(Resources, AreTablesAndTexts) {
  // Before any bundles are started, the text version answers with an empty string and the bytes
  // version with no value.
  EXPECT_EQ(ResourceManager::LoadConfig("client/PrefabDict"), "");
  EXPECT_EQ(ResourceManager::LoadConfigBytes("client/PrefabDict"), std::nullopt);
  tests::StartBundles({{"lua_config_normal/Unit.json", "[]"}, {"lua_config_normal/notes.txt", "notes"}});
  // All six readers share one signature and must find the same file when there is no special
  // version or language of it.
  for (auto read : {&ResourceManager::LoadConfig, &ResourceManager::LoadConfigBytes,
                    &ResourceManager::LoadMultiVersionConfig, &ResourceManager::LoadMultiVersionConfigBytes,
                    &ResourceManager::LoadMultiLngConfig, &ResourceManager::LoadMultiLngConfigBytes}) {
    EXPECT_EQ(read("normal/Unit"), "[]");
  }
  ExpectLogged("LoadMultiLngConfigBytes:normal/Unit");
  EXPECT_EQ(ResourceManager::LoadFile("normal/notes", ".txt"), "notes");
  EXPECT_EQ(ResourceManager::GetConfigFileMD5("normal/Unit"), engine::Md5("[]"));
  // A missing config throws here, while the loaders answer without a value.
  EXPECT_THROW(ResourceManager::GetConfigFileMD5("normal/None"), std::runtime_error);
  EXPECT_EQ(ResourceManager::LoadMultiVersionConfig("normal/None"), std::nullopt);
  ExpectLogged("LoadMultiVersionConfigBytes找不到配置：normal/None");

  EXPECT_EQ(ResourceManager::GetResourceSaveLastVersion(), "0");
  // The blanks and the line end around the number are cut off. The last version is the part after
  // the final dot, 17, and "0" while there is no such file.
  files["BundleVer.txt"] = " 1.0.2.17\r\n";
  EXPECT_EQ(ResourceManager::GetResourceSaveVersion(), "1.0.2.17");
  EXPECT_EQ(ResourceManager::GetResourceSaveLastVersion(), "17");
}

}  // namespace
