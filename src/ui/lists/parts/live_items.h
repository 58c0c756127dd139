#pragma once

#include <functional>
#include <map>
#include <vector>

#include "engine/object/scene_object.h"

namespace pelm {

/// The items of a long list that are in view. Only these exist: an entry that comes into view gets an item and has it
/// filled, and one that leaves gives it back.
class LiveItems {
 public:
  using Item = engine::SceneObject;

  // What the list does with its items. Only `fill` runs the code of others. That may ask for other entries meanwhile,
  // or end the list: what was asked for last counts.
  std::function<Item*(int entry)> lend;  // returns null if there won't be any
  using Act = std::function<void(Item& item, int entry)>;
  Act take_back, fill, place;

  /// Has items for these entries, which are in order, and for no others. New items are filled, and all are placed.
  void Show(std::vector<int> entries);
  void ShowRange(int first, int end);
  void Clear() { Show({}); }

  Item* At(int entry) const;         // null if the entry isn't in view
  std::vector<int> Entries() const;  // those that are in view

  // Fills again what is in view: now, or when it is shown the next time.
  void Fill(int entry);
  void FillAll();
  void FillLater(int from_entry);

  // The list has got or lost entries. Items go on with theirs.
  void Insert(int at, int count) { Move(at, count); }
  void Erase(int at, int count);

 private:
  struct Live {
    engine::Ref<Item> item;
    bool is_filled = false;
  };
  void TakeBack(int entry);
  void Move(int from, int by);

  std::map<int, Live> live_;
  std::vector<int> wanted_;
};

}  // namespace pelm
