#include "assets/asset_bundle_module.h"

#include "engine/base/log.h"

namespace pelm {

AssetBundleModule& AssetBundleModule::GetInst() { return engine::The<AssetBundleModule>(); }

engine::SceneObject* AssetBundleModule::LoadPrefabSync(const std::string& name, const std::string&) {
  engine::The<engine::Log>().Error("[LoadPrefabAsync]no this prefab:" + name);
  return nullptr;
}

}  // namespace pelm
