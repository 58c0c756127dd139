#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/asset/bundle.h"

namespace pelm {

/// How long a bundle stays.
enum class LoadedABType {
  NONE,
  RESIDENT,                      // until all are unloaded
  RELEASE_ROOT_ON_CHANGE_SCENE,  // at least until the scenes change, whoever gives it back before
  UNLOAD_BY_DEPENDENCES          // until nobody holds it any more
};

/// A bundle that is loaded, and its holders by their names: the other bundles that need it, and everything else.
/// Holders without a name of their own count as the root.
class LoadedAB {
 public:
  static constexpr const char* RootReference = "_OrmunRoot";

  LoadedAB(std::shared_ptr<engine::Bundle> bundle, LoadedABType type);

  engine::Bundle& bundle() const { return *bundle_; }
  std::shared_ptr<engine::SharedObject> GetAsset(const std::string& asset, const engine::Type& wanted) const {
    return bundle_->Load(asset, wanted);
  }
  void LoadAllAssets() const { bundle_->LoadAll(); }
  const std::string& name() const { return bundle_->Name(); }
  LoadedABType Type;

  void AddDependenciesBy(const std::string& holder);
  // These return whether nobody holds it any more, and it may go.
  [[nodiscard]] bool RemoveDependenciesBy(const std::string& holder);
  [[nodiscard]] bool RemoveRootReference();  // the scenes change
  bool IsNoDependenciesBy() const { return holders_.empty(); }

  std::vector<std::string> needed;  // the bundles that it was loaded with, and holds

  std::optional<double> DelayRemoveTime;  // when it is to go, if nobody wants it back until then; in real time

 private:
  std::shared_ptr<engine::Bundle> bundle_;
  std::vector<std::string> holders_;  // the root is there once, however often it counts
  int root_count_ = 0;
};

/// Gets the bundle, or null if it can't be read.
using AssetBundleLoadCallBack = std::function<void(const std::shared_ptr<LoadedAB>& bundle)>;

}  // namespace pelm
