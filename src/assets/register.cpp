/*
 * Ties files ending in ".manifest.json" to AssetBundleManifest and enters the folder's script and
 * scene types in the engine's registry, which has to happen before anything looks them up.
 */
#include "assets/register.h"

#include "assets/bundles/asset_bundle_manifest.h"
#include "assets/pools/pool_ctrl.h"
#include "assets/pools/pool_module.h"
#include "assets/resource_manager.h"
#include "assets/test_load_all_asset_bundle.h"
#include "engine/asset/asset_readers.h"

namespace pelm {

void RegisterAssets() {
  engine::The<engine::AssetReaders>().AddDescribed<AssetBundleManifest>(".manifest.json");
  engine::Type::Register<ResourceManager, PoolRootType, PoolCtrl>();
  engine::Type::Register<TestLoadAllAssetBundle>();  // for scenes
}

}  // namespace pelm
