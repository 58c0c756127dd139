#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "assets/bundles/asset_bundle_manifest.h"
#include "assets/bundles/loaded_ab.h"
#include "engine/object/behaviour.h"

namespace pelm {

class AssetBundleLoadTask;

enum class AssetBundleReleaseMode {
  IMMEDIATELY,  // memory is scarce: what nobody holds goes with the next clean-up
  DELAY         // it may stay for a while, as somebody may want it again
};

/// The bundles that are loaded or on their way: each with those that it needs, and as long as somebody holds it.
class BundleTable : public engine::Behaviour {
 public:
  BundleTable();
  ~BundleTable() override;

  /// Calls when the bundle and what it needs are there: at once if they are already, else in a later frame.
  void LoadAssetBundle(const std::string& name, const std::string& holder, LoadedABType type,
                       AssetBundleLoadCallBack callback = {});
  /// Also holds it, if a holder is given. Null if it, or one that it was loaded with, isn't there.
  std::shared_ptr<LoadedAB> GetLoadedAssetBundle(const std::string& name, const std::string& holder = "");
  void RemoveAssetBundle(const std::string& name);

  // When the scenes change and memory is cleaned up.
  void ReleaseDependenceOnChangeScene();
  void CheckDelayRemoveAB();

  // ---- What there is.
  std::shared_ptr<AssetBundleManifest> AssetBundleManifestObject;
  AssetBundleReleaseMode ReleaseMode = AssetBundleReleaseMode::IMMEDIATELY;
  static inline bool IsGCInThisLoading = false;  // the present change of scenes cleans the memory

  // The variants that are active. The first that a bundle has wins.
  std::string ConfigVariantName, LanguageVariantName, ReviewUIVariantName, ReviewArtVariantName;
  /// The bundle that is meant by a name. It stays the same until all are unloaded.
  std::string RemapVariantName(const std::string& name);

 protected:
  void UpdateLoadTasks();
  bool IsLoadingBundles() const { return !load_tasks_.empty(); }
  void Release(const std::string& bundle, const std::string& holder);  // if it is loaded
  void UnloadAll();

 private:
  std::vector<std::string> LoadDependencies(const std::string& name);
  void ReleaseDependencies(const std::string& name, const std::vector<std::string>& needed);
  bool IsWhole(const LoadedAB& bundle, std::set<std::string>& seen) const;
  bool IsWaiting(const AssetBundleLoadTask& task) const;
  void RemoveUnused(LoadedAB& bundle);

  std::map<std::string, std::shared_ptr<LoadedAB>> bundles_;
  std::vector<std::shared_ptr<AssetBundleLoadTask>> load_tasks_;  // those that others need come first
  std::vector<std::string> being_requested_;                      // bundles whose needs are being looked up right now
  std::map<std::string, std::string> variant_names_;
};

}  // namespace pelm
