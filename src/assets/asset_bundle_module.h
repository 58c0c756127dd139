#pragma once

#include <string>

#include "engine/object/ref.h"

namespace engine {
class SceneObject;
}

namespace pelm {

/// The asset bundles that are loaded. There are none yet.
class AssetBundleModule {
 public:
  static AssetBundleModule& GetInst();

  /// A template out of a bundle that is loaded; else none, and a line in the log.
  engine::SceneObject* LoadPrefabSync(const std::string& name, const std::string& ownerTag);
  void ReleaseResource(const std::string& /*name*/, const std::string& /*ownerTag*/, bool /*isAssetName*/) {}

  bool IsLoadingAB() const { return false; }
  void AssetBundleModuleReset() {}  // unloads all
};

}  // namespace pelm
