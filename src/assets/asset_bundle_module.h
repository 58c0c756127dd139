#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/object/ref.h"

namespace engine {
class SceneObject;
class Sprite;
}  // namespace engine

namespace pelm {

/// The asset bundles that are loaded. There are none yet.
class AssetBundleModule {
 public:
  static AssetBundleModule& GetInst();

  /// A template out of a bundle that is loaded; else none, and a line in the log.
  engine::SceneObject* LoadPrefabSync(const std::string& name, const std::string& ownerTag);
  void ReleaseResource(const std::string& /*name*/, const std::string& /*ownerTag*/, bool /*isAssetName*/) {}

  /// Gets a numbered picture of the interface; see UIManager. Calls in a later frame, and never if there is no such
  /// one.
  using SpriteCallback = std::function<void(std::shared_ptr<engine::Sprite> sprite)>;
  void LoadSprite(int type, int id, SpriteCallback callback, bool unloadMode = true);

  bool IsLoadingAB() const { return false; }
  void AssetBundleModuleReset() {}  // unloads all
};

}  // namespace pelm
