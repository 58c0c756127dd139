/*
 * Builds packages from small source trees and reads them back the way a client does. PackBundles
 * writes the sources and builds once; tests then inspect the manifest, tables, scenes and meshes,
 * or change a source and call BuildPackage or PublishContent again. State lies on disk between
 * those calls, so the order of steps within a test matters. The last test builds the sample
 * package, plain and enciphered, and starts the client's resources from it.
 */
#include "assets/pack/package_builder.h"

#include <filesystem>

#include "assets/bundles/asset_bundle_load_task.h"
#include "assets/bundles/asset_bundle_manifest.h"
#include "assets/bundles/bundle_folders.h"
#include "assets/files/asset_bundle_md5.h"
#include "assets/files/zip_helper.h"
#include "assets/resource_manager.h"
#include "config/client/client.h"
#include "config/data/json_manager.h"
#include "config/files/md5_job.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "engine/asset/data_file.h"
#include "engine/asset/resources.h"
#include "engine/device/device.h"
#include "engine/material/mesh.h"
#include "engine/navigation/ground.h"
#include "engine/scene/scene_files.h"
#include "game/register.h"
#include "tests/support/bundles.h"
#include "tests/support/places.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using pelm::AssetBundleLoadTask;
using pelm::AssetBundleManifest;
using pelm::BuildPackage;
using pelm::PackageForm;

class PackageBuilder : public tests::World {};

// The manifest lies in a bundle of its own, called "Android". Null means that there is no such
// bundle, which lets tests use this to see whether a package survived.
std::shared_ptr<AssetBundleManifest> ReadManifest() {
  const auto bundle = AssetBundleLoadTask::LoadAssetbundleSync(pelm::BundleFolders::Package(), "Android");
  return bundle ? bundle->Load<AssetBundleManifest>("AssetBundleManifest") : nullptr;
}

TEST_F(PackageBuilder, FindsOutWhichBundlesNeedWhichOthers) {
  tests::PackBundles({
      {"Common/ui/Button.template.json", "{}"},
      {"words.en/Title.txt", "Harbour"},
      {"words.cn/Title.txt", "港"},
      {"shop/Shop.template.json", R"({"children": [{"name": "Ok", "template": "Common/ui/Button"},
                                                   {"name": "Common/none", "template": "shop/Row"}]})"},
      {"shop/Row.template.json", R"({"Label": {"text": "words/Title"}})"},
  });
  const auto manifest = ReadManifest();
  ASSERT_TRUE(manifest);
  // Button makes shop need common, whose name comes from the first folder in lower case.
  // "words/Title" exists only in the variants, of which .cn is recorded. "Common/none" matches no
  // file, and shop/Row lies in shop itself, so neither adds anything.
  const std::vector<std::string> needed{"common.ormun3d", "words.ormun3d.cn"};
  EXPECT_EQ(manifest->DependenciesOf("shop.ormun3d"), needed);
  EXPECT_EQ(manifest->DependenciesOf("common.ormun3d"), std::vector<std::string>());
  EXPECT_EQ(manifest->variants, (std::vector<std::string>{"words.ormun3d.cn", "words.ormun3d.en"}));

  const auto tables =
      AssetBundleLoadTask::LoadAssetbundleSync(pelm::BundleFolders::Package(), "lua_config_client.ormun3d");
  // The build adds this table to lua_config_client by itself. It leads from the names of
  // templates, in lower case, to their bundles; Title.txt is no template and isn't listed.
  EXPECT_EQ(tables->Load<engine::DataFile>("PrefabDict.json")->Text(),
            R"({"button":"common.ormun3d","row":"shop.ormun3d","shop":"shop.ormun3d"})");
}

TEST_F(PackageBuilder, MakesTheMapsThatFiguresWalkBy) {
  tests::PackBundles({
      {"scenes_town/Quay.template.json", R"({"Ground": {}, "children": [{"name": "Floor", "BoxCollider":
                                             {"size": [20, 1, 20]}}]})"},
      {"scenes_town/Scenes_Town.scene.json", R"([
          {"name": "Quay", "template": "scenes_town/Quay"},
          {"name": "Pier", "position": [100, 0, 0], "template": "scenes_town/Quay"}])"},
      {"scenes_sea/Scenes_Sea.scene.json", R"([{"name": "Water", "Ground": {}}])"},
      {"../package/resources/scenery/pier.template.json", R"({"BoxCollider": {"size": [4, 1, 4]}})"},
      {"../package/resources/scenes/Pier.scene.json",
       R"([{"name": "Pier", "Ground": {}, "children": [{"template": "scenery/pier"}]}])"},
  });
  // The sea has a Ground but no collider, so no map can be stored for it. The build says so and
  // goes on.
  ExpectLogged("The ground of Scenes_Sea.scene.json is made when one enters it: there is nothing to walk on");
  // Kept in a variable until the test ends, so that the bundle with Scenes_Town stays loaded while
  // the loop runs.
  const auto bundle = AssetBundleLoadTask::LoadAssetbundleSync(pelm::BundleFolders::Package(), "scenes_town.ormun3d");
  struct {
    const char *scene, *ground;
    // How far from the ground's centre to look for a place to walk on. It must lie within the
    // collider: 5 is inside the floor that reaches 10 to each side, 1 inside the pier that reaches
    // 2.
    float side;
  } rows[] = {{"Scenes_Town", "Quay", 5}, {"Scenes_Town", "Pier", 5}, {"Pier", "Pier", 1}};
  for (const auto& row : rows) {
    ASSERT_TRUE(The<engine::SceneFiles>().Load(row.scene));
    const auto* ground = The<engine::Scenes>().FindObject(row.ground)->Get<engine::Ground>();
    ASSERT_TRUE(ground && ground->stored) << row.scene;
    // The point is given relative to the ground's object. Quay and Pier share a template, but Pier
    // stands at x = 100, so its point is at 105 and its map has to lie there too.
    EXPECT_TRUE(ground->stored->Nearest(ground->object().ToWorld({row.side, 0.5f, row.side}), 1)) << row.scene;
  }
}

TEST_F(PackageBuilder, PacksMeshesAsBytes) {
  const char* cube = R"({"shape": "cube"})";
  tests::PackBundles({{"town/crate.mesh.json", cube}, {"../package/resources/scenery/crate.mesh.json", cube}});
  const auto bundle = AssetBundleLoadTask::LoadAssetbundleSync(pelm::BundleFolders::Package(), "town.ormun3d");
  // The description ended in .mesh.json; the packed mesh is called crate.mesh. The same holds for
  // resources outside bundles, where the JSON must not remain beside it.
  EXPECT_EQ(bundle->Names(engine::Type::Of<engine::Mesh>()), std::vector<std::string>{"crate.mesh"});
  EXPECT_EQ(engine::FilesIn(The<engine::Folders>().package + "/resources/scenery"),
            std::vector<std::string>{"crate.mesh"});
  for (const auto& mesh :
       {bundle->Load<engine::Mesh>("crate"), The<engine::Resources>().Load<engine::Mesh>("scenery/crate")}) {
    ASSERT_TRUE(mesh);
    // Six faces with four corners each: corners aren't shared between faces, otherwise there would
    // be 8.
    EXPECT_EQ(mesh->vertices.size(), 24);
  }
}

TEST_F(PackageBuilder, DoesNothingWhenNothingChanged) {
  // The folders that PackBundles has used. They must be the same ones, or the next build would
  // find no earlier package to compare with.
  const std::string sources = The<engine::Folders>().data + "/sources",
                    target = The<engine::Folders>().data + "/package";
  tests::PackBundles({{"a/a.txt", "one"}});
  // False means that the package was already up to date.
  EXPECT_FALSE(BuildPackage(sources, target));
  ASSERT_EQ(engine::WriteFile(sources + "/bundles/a/a.txt", "other"), "");
  EXPECT_TRUE(BuildPackage(sources, target));

  ASSERT_EQ(engine::WriteFile(sources + "/bundles/a/a.template.json", "{ broken"), "");
  EXPECT_THROW(BuildPackage(sources, target), std::runtime_error);
  EXPECT_TRUE(ReadManifest()) << "the old package stays";
  // The target must be a package, so a folder with other content is refused.
  EXPECT_THROW(BuildPackage(sources, sources), std::runtime_error) << "that is no package";

  // What that run has left is cleared away, and what is somebody else's never.
  ASSERT_EQ(engine::DeleteFile(sources + "/bundles/a/a.template.json"), "");
  ASSERT_EQ(engine::WriteFile(sources + "/bundles/a/a.txt", "third"), "");
  EXPECT_TRUE(BuildPackage(sources, target));
  // The failed run above must not leave a folder beside these two.
  EXPECT_EQ(engine::FoldersIn(The<engine::Folders>().data), (std::vector<std::string>{"package", "sources"}));
  // New packages are put together in a folder named after the target with ".new" added. A file
  // there that no build has made stops the build and is kept.
  ASSERT_EQ(engine::WriteFile(target + ".new/letter", "mine"), "");
  // The source has to change again, otherwise the build could end with nothing to do.
  ASSERT_EQ(engine::WriteFile(sources + "/bundles/a/a.txt", "fourth"), "");
  EXPECT_THROW(BuildPackage(sources, target), std::runtime_error);
  EXPECT_TRUE(engine::IsFile(target + ".new/letter"));
}

TEST_F(PackageBuilder, NoTwoReleasesHaveTheSameVersion) {
  const std::string data = The<engine::Folders>().data, sources = data + "/sources", package = data + "/package",
                    table = sources + "/bundles/lua_config_client/client.json.bytes";
  const std::string first = R"({"id": [1], "version": ["1.0.9.1"]})";
  tests::PackBundles({{"lua_config_client/client.json.bytes", first}});
  // The third part goes up by one as a number, so 9 becomes 10.
  EXPECT_EQ(pelm::PublishContent(sources, package), "1.0.10.1");
  // Publishing raises the version, and that alone must not make the package count as outdated.
  EXPECT_FALSE(BuildPackage(sources, package)) << "its clients can try the update";
  ASSERT_EQ(engine::WriteFile(sources + "/bundles/a/a.txt", "more"), "");
  EXPECT_TRUE(BuildPackage(sources, package));
  EXPECT_EQ(engine::ReadFile(package + "/resources/BundleVer.txt").bytes, "1.0.10.1") << "that scripts are told";
  // Goes on from the last release, not from the version in the package, which is still 1.0.10.1.
  EXPECT_EQ(pelm::PublishContent(sources, package), "1.0.11.1");
  ASSERT_EQ(engine::WriteFile(table, first), "");  // an old release takes back the latest
  EXPECT_EQ(pelm::PublishContent(sources, package), "1.0.12.1");

  // Runs were killed while they cleared away what these folders held.
  const auto tear = [](const std::string& folder) {
    ASSERT_EQ(engine::WriteFile(folder + "/sources.txt", ""), "");
    std::filesystem::remove_all(folder + "/Android");
  };
  tear(pelm::PublishedContent(package));
  // Damaged published content doesn't stop the next release, and the count goes on. A damaged
  // package does, below, until a build has restored it.
  EXPECT_EQ(pelm::PublishContent(sources, package), "1.0.13.1");
  tear(package);
  EXPECT_THROW(pelm::PublishContent(sources, package), std::runtime_error);
  EXPECT_TRUE(BuildPackage(sources, package));
}

class SamplePackage : public tests::World, public ::testing::WithParamInterface<PackageForm> {};

TEST_P(SamplePackage, IsWhatTheClientStartsFrom) {
  pelm::RegisterClient();
  // Set before anything is read, since both the build's target and the client's folders depend on
  // it.
  The<engine::Folders>().package = The<engine::Folders>().data + "/package";
  BuildPackage(tests::Places::Sample(), The<engine::Folders>().package, GetParam());
  const pelm::ClientConfig& config = pelm::Client::Client_Config();
  const bool is_enciphered = GetParam() == PackageForm::Enciphered;
  EXPECT_EQ(pelm::Client::CheckABDESFlieIsEncrypt(), is_enciphered);
  // The enciphered package doesn't contain the bundle under its plain name.
  EXPECT_EQ(engine::IsFile(pelm::BundleFolders::Package() + "lua_64.ormun3d"), !is_enciphered);

  auto& manager = pelm::ResourceManager::GetInst();
  manager.LoadResource({});
  // Loading takes several frames; scripts and tables are asked for only once it reports that it is
  // done.
  WaitUntil([&] { return manager.ResourceLoadOk; });
  EXPECT_TRUE(pelm::ResourceManager::LoadLuaFile("Main"));
  EXPECT_TRUE(pelm::ResourceManager::LoadLuaFile("Base/Game_C"));
  EXPECT_TRUE(pelm::ResourceManager::LoadConfig("client/PrefabDict"));
  EXPECT_TRUE(pelm::ZipHelper::UnZipToBytesFromLocalServerJsonZipFile("server_list.json"));
  EXPECT_EQ(pelm::PackageCustomCfgMgr::GetInst().GetPkgCustomCfg().splashShowTime, 0.1f);

  // Gives the plain text in both forms, so the checks below needn't differ: the enciphered package
  // has another name for the file, and its content is deciphered first.
  const auto read = [&](const std::string& name, const std::string& enciphered_name) {
    const std::string text =
        engine::ReadFile(pelm::BundleFolders::Package() + (is_enciphered ? enciphered_name : name)).bytes;
    return is_enciphered ? pelm::Client::DecryptorByString(text) : text;
  };
  const std::string list = read("FileList.json", config.encryptFileListName);
  // The digest is that of the deciphered list. It stands alone on the first line, and more may
  // follow.
  EXPECT_TRUE(read("FileList.json.md5", config.encryptFileListMD5Name).starts_with(pelm::MD5Job::Md5Sum(list) + "\n"));
  const auto entries = pelm::JsonManager::Deserialize<std::map<std::string, pelm::AssetBundleMD5>>(list);
  ASSERT_TRUE(entries && entries->contains("lua_64.ormun3d"));
  EXPECT_EQ(entries->at("lua_64.ormun3d").name, "lua_64.ormun3d");
  EXPECT_GT(entries->at("lua_64.ormun3d").size, 0);
}

// The names go by index, so they must keep the order of the values. A third value would also be
// called "Enciphered", and GoogleTest doesn't accept the same name twice.
INSTANTIATE_TEST_SUITE_P(, SamplePackage, ::testing::Values(PackageForm::AsConfigured, PackageForm::Enciphered),
                         [](const auto& form) { return form.index == 0 ? "Plain" : "Enciphered"; });

}  // namespace
