#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "assets/bundles/loaded_ab.h"
#include "engine/base/later.h"

namespace pelm {

/// Gets the asset, or null if there is none of that name and kind.
using AssetLoadCallBack = std::function<void(const std::shared_ptr<engine::SharedObject>& asset)>;

/// An asset that is being read out of a bundle, and the callbacks that wait for it. A sprite brings along all others of
/// its bundle, as most of them will be wanted too.
class AssetLoad {
 public:
  AssetLoad(std::shared_ptr<LoadedAB> bundle, std::string asset, const engine::Type& wanted);

  bool IsFor(const LoadedAB& bundle, const std::string& asset, const engine::Type& wanted) const;
  void AddCallBack(AssetLoadCallBack callback) { callbacks_.push_back(std::move(callback)); }

  bool CanBegin() const;  // not before the next frame
  void Continue();        // reads a little more
  bool IsRead() const { return next_ == names_.size(); }
  bool IsDone() const { return IsRead() && (!pictures_ || pictures_->IsThere()); }
  void OnFinish() const;

 private:
  const std::shared_ptr<LoadedAB> bundle_;
  const std::string asset_;
  const engine::Type& wanted_;
  const uint64_t start_frame_;
  std::vector<std::string> names_;  // of all that has to be read
  size_t next_ = 0;
  std::optional<engine::Outstanding> pictures_;  // large ones that are still being painted
  std::vector<AssetLoadCallBack> callbacks_;
};

}  // namespace pelm
