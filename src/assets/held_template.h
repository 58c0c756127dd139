#pragma once

#include <functional>
#include <memory>
#include <string>

#include "assets/pools/pool_module.h"

namespace pelm {

/// Holds a template from the moment it is asked for until this ends; also while it loads. Not for panels:
/// PanelManager loads and frees their templates, without counting requests.
class HeldTemplate {
 public:
  /// Calls `tell` when the template is there, maybe at once; with nullptr if it can't be read.
  HeldTemplate(std::string name, std::function<void(const engine::SceneObject* prefab)> tell);
  /// The same with a pool of its copies.
  HeldTemplate(std::string name, PoolRootType root, std::function<void(GameObjectPool* pool)> tell);
  ~HeldTemplate();
  HeldTemplate(const HeldTemplate&) = delete;
  HeldTemplate& operator=(const HeldTemplate&) = delete;

  void HoldForGood() { is_for_good_ = true; }  // also after this ends

 private:
  const std::string name_;
  const std::weak_ptr<const void> season_;  // in which it was taken
  bool is_for_good_ = false;
  const int request_;
};

}  // namespace pelm
