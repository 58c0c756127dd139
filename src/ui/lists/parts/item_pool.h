#pragma once

#include <map>
#include <string>

#include "ui/item_template.h"

namespace pelm {

/// A list's own pool of items. One that a finger holds is kept for its entry: the list may be filled anew under it, and
/// the press still means the same.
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
  void TakeBack(engine::SceneObject& item, int entry);

 private:
  void GiveBack(engine::SceneObject& item) const;

  std::string name_;
  ItemTemplate original_;
  engine::Ref<engine::SceneObject> parent_;
  std::map<int, engine::Ref<engine::SceneObject>> held_;  // by their entries; switched off
};

}  // namespace pelm
