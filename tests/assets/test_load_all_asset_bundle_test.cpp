/*
 * Lets TestLoadAllAssetBundle go through a set of bundles with planted faults and checks that it
 * reports each fault and still loads the sound ones. The faults are a lost file, a scene that the
 * config doesn't name, a reference into a language variant and an unknown component.
 */
#include "assets/test_load_all_asset_bundle.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/device/files.h"
#include "engine/register.h"
#include "tests/support/bundles.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using testing::Contains;

class BundleCheck : public tests::World {
 protected:
  BundleCheck() { engine::RegisterEngine(); }
};

TEST_F(BundleCheck, SaysWhatIsBrokenAndLoadsTheRest) {
  tests::PackBundles({{"base/Frame.template.json", "{}"},
                      {"common.en/Button.template.json", R"({"template": "base/Frame"})"},
                      {"lost/Lost.template.json", "{}"},
                      {"scenes_pier/Scenes_Pier.scene.json", R"([{"name": "Gull"}])"},
                      {"scenes_town/Scenes_Town.scene.json", R"([{"name": "Fountain"}])"},
                      {"shop/Row.template.json", R"({"Sail": {}})"},
                      {"shop/Shop.template.json", R"({"children": [{"name": "Ok", "template": "common/Button"}]})"}});
  // Deleted after packing, so the bundle is still expected but its file can't be opened.
  std::filesystem::remove(The<engine::Folders>().package + "/Android/lost.ormun3d");

  auto& check = Make("Check").Add<pelm::TestLoadAllAssetBundle>();
  check.scene_config = The<engine::Folders>().data + "/SceneInfo.json";
  // The config has to be there before the first frame, as the check does its work in Frames. It
  // names only Scenes_Town, so Scenes_Pier is reported.
  ASSERT_EQ(engine::WriteFile(check.scene_config, R"({"scene_name": ["Scenes_Town"], "id": ["1"]})"), "");
  Frames();
  EXPECT_TRUE(check.object().Find("Shop/Ok"));
  EXPECT_TRUE(The<engine::Scenes>().FindObject("Fountain"));
  EXPECT_THAT(info, Contains("【资源包shop.ormun3d】引用了非CN的变体资源common.ormun3d.en"));
  ExpectLogged("【加载AssetBundle】lost.ormun3d加载失败");
  ExpectLogged("[BundleLoad] lost.ormun3d");
  ExpectLogged("在场景配置SceneInfo.json中未找到场景:scenes_pier");
  ExpectLogged("Sail");
}

}  // namespace
