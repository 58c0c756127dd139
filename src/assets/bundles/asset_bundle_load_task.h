#pragma once

#include <memory>
#include <string>
#include <vector>

#include "assets/bundles/loaded_ab.h"

namespace pelm {

/// A bundle that is being loaded, and the callbacks that wait for it.
class AssetBundleLoadTask {
 public:
  AssetBundleLoadTask(std::string name, LoadedABType type, std::vector<std::string> dependencies);

  const std::string& name() const { return name_; }
  const std::vector<std::string>& Dependeccies() const { return dependencies_; }

  void AddCallBack(std::string holder, AssetBundleLoadCallBack callback);

  bool IsDone() const;                                           // not before the next frame
  std::shared_ptr<LoadedAB> OnFinish();                          // null if it can't be read
  void CallBack(const std::shared_ptr<LoadedAB>& bundle) const;  // calls all callbacks, in the order of the requests

  /// Opens a bundle at once. Null, with a line in the log, if it can't be read. Those of the package may be enciphered
  /// and have other names there.
  static std::shared_ptr<engine::Bundle> LoadAssetbundleSync(const std::string& folder, const std::string& name);

 private:
  struct Request {
    std::string holder;
    AssetBundleLoadCallBack callback;
  };

  const std::string name_;
  const LoadedABType type_;
  const std::vector<std::string> dependencies_;
  const uint64_t start_frame_;
  std::vector<Request> requests_;
};

}  // namespace pelm
