#pragma once

#include <functional>
#include <memory>
#include <string>

#include "assets/pools/pool_module.h"

namespace pelm {

/// Holds a template, with a pool of its copies, from the moment it is asked for until this ends; also while it loads.
class HeldPool {
 public:
  /// Calls `tell` when the pool is there, maybe at once; with nullptr if it can't be had.
  HeldPool(std::string name, PoolRootType root, std::function<void(GameObjectPool* pool)> tell);
  ~HeldPool();
  HeldPool(const HeldPool&) = delete;
  HeldPool& operator=(const HeldPool&) = delete;

  void HoldForGood() { is_for_good_ = true; }  // also after this ends

 private:
  const std::string name_;
  const std::weak_ptr<const void> season_;  // in which it was taken
  bool is_answered_ = false, is_for_good_ = false;
  const int request_;
};

}  // namespace pelm
