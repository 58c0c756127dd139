#pragma once

#include <vector>

#include "ui/lists/parts/entry_line.h"

namespace pelm {

/// Items below headers. The items of a group can be seen while it is open.
///
/// Every header and every item has a place in one long row, group by group, whether it can be seen or not.
class ItemGroups {
 public:
  struct Entry {
    int group = -1;
    int item = -1;  // within the group; -1 is the header
    bool IsHeader() const { return item < 0; }
  };

  int Count() const { return static_cast<int>(groups_.size()); }
  bool Has(int group) const { return group >= 0 && group < Count(); }
  int ItemsIn(int group) const { return groups_[group].items; }
  bool IsOpen(int group) const { return groups_[group].is_open; }

  Entry FindItem(int number) const;  // they are numbered through all groups; group -1 if there is no such item
  int NumberOf(Entry entry) const { return groups_[entry.group].first_item + entry.item; }
  int PlaceOf(Entry entry) const { return NumberOf(entry) + entry.group + 1; }
  Entry At(int place) const;

  void Clear();
  void Add(int items, bool is_open);
  void Resize(int group, int items);
  void SetOpen(int group, bool is_open);

  // ---- Where they lie, in units from the top
  struct Sizes {
    float header = 0, item = 0, space = 0;  // the space is below each of them
    bool operator==(const Sizes&) const = default;
  };
  void SetSizes(Sizes sizes);

  float Height() const { return static_cast<float>(Line().Length()) - sizes_.space; }
  float TopOf(Entry entry) const;
  /// Where the header of an open group hovers: in view, but never below its last item.
  float HoveringTop(int group, float scrolled) const;
  /// The places of what is in view when the list is scrolled so far.
  std::vector<int> InView(float scrolled, float view_length) const;

 private:
  struct Group {
    int items;
    bool is_open;
    int first_item;
  };
  const EntryLine& Line() const;
  float Step() const { return sizes_.item + sizes_.space; }

  std::vector<Group> groups_;
  Sizes sizes_;
  mutable EntryLine line_;  // of the groups
  mutable bool is_measured_ = true;
  mutable int latest_ = 0;  // group that was found
};

}  // namespace pelm
