#pragma once

#include <functional>
#include <map>

#include "engine/object/scene_object.h"

namespace pelm {

/// Items that a list gave up while a finger held them. Each is kept for its entry: the list may be filled anew under
/// the finger, and the press still means the same.
class HeldItems {
 public:
  using Item = engine::SceneObject;
  explicit HeldItems(std::function<void(Item&)> let_go) : let_go_(std::move(let_go)) {}

  Item* Take(int entry);               // null if none was kept
  void GiveUp(Item& item, int entry);  // lets go of it, unless a finger holds it
  void LetGoOfAll();

 private:
  std::function<void(Item&)> let_go_;
  std::multimap<int, engine::Ref<Item>> held_;  // by their entries; switched off
};

}  // namespace pelm
