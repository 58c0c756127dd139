#include "assets/register.h"

#include "assets/bundles/asset_bundle_manifest.h"
#include "assets/resource_manager.h"
#include "assets/test_load_all_asset_bundle.h"
#include "config/cipher/des_helper.h"
#include "engine/asset/asset_readers.h"

namespace pelm {

void RegisterAssets() {
  engine::The<engine::AssetReaders>().AddDescribed<AssetBundleManifest>(".manifest.json");
  engine::Type::Register<ResourceManager, DESHelper>();
  engine::Type::Register<TestLoadAllAssetBundle>();  // for scenes
}

}  // namespace pelm
