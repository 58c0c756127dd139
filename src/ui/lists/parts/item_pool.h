#pragma once

#include <string>

#include "ui/item_template.h"
#include "ui/lists/parts/held_items.h"

namespace pelm {

/// A list's own pool of items.
class ItemPool {
 public:
  ItemPool() = default;
  ItemPool(const ItemPool&) = delete;
  ~ItemPool() { Close(); }

  /// The list's id makes the pool its own. Some copies are made at once; those that are free lie below `parent`.
  void Open(const ItemTemplate& original, int copies, engine::SceneObject& parent, const engine::Object& list);
  void Close();  // items end with it
  bool IsOpen() const { return !name_.empty(); }

  engine::SceneObject* Lend(int entry);  // which it is named after; nullptr if the pool is closed
  void TakeBack(engine::SceneObject& item, int entry) { held_.GiveUp(item, entry); }

 private:
  void GiveBack(engine::SceneObject& item) const;

  std::string name_;
  ItemTemplate original_;
  engine::Ref<engine::SceneObject> parent_;
  HeldItems held_{[this](engine::SceneObject& item) { GiveBack(item); }};
};

}  // namespace pelm
