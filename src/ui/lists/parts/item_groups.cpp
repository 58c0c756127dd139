/*
 * Maps between item numbers, places in the long row and positions in the scrolled list. Changes to
 * groups keep first_item a running sum at once, but only mark the line of lengths as outdated; it
 * is measured again when a position is next asked for.
 */
#include "ui/lists/parts/item_groups.h"

#include <algorithm>
#include <utility>

namespace pelm {

ItemGroups::Entry ItemGroups::FindItem(int number) const {
  // Finds the last group that starts at or before the number. Groups of 2, 0 and 3 items start at
  // 0, 2 and 2, so item 2 falls to the third group, not the empty one.
  const auto after = std::ranges::upper_bound(groups_, number, {}, &Group::first_item);
  if (number < 0 || after == groups_.begin()) return {};
  const int group = static_cast<int>(after - groups_.begin()) - 1, item = number - groups_[group].first_item;
  return item < groups_[group].items ? Entry{group, item} : Entry{};
}

ItemGroups::Entry ItemGroups::At(int place) const {
  const auto begins_after = [&](int group) { return group >= Count() || PlaceOf({group, -1}) > place; };
  int group = latest_;  // those in view are asked for again and again
  // The remembered group may be outdated after a change, so it is checked before use.
  if (begins_after(group) || !begins_after(group + 1)) {
    group = 0;
    // Groups from `end` on begin after the place. With 2 and 3 items the headers are at 0 and 3,
    // so place 4 is item 0 of group 1.
    for (int end = Count(); end - group > 1;) {
      const int middle = group + (end - group) / 2;
      (begins_after(middle) ? end : group) = middle;
    }
    latest_ = group;
  }
  return {group, place - PlaceOf({group, -1}) - 1};
}

void ItemGroups::Clear() {
  groups_.clear();
  is_measured_ = false;
}

void ItemGroups::Add(int items, bool is_open) {
  const int first_item = groups_.empty() ? 0 : groups_.back().first_item + groups_.back().items;
  groups_.push_back({items, is_open, first_item});
  is_measured_ = false;
}

void ItemGroups::Resize(int group, int items) {
  const int more = items - std::exchange(groups_[group].items, items);
  for (size_t later = group + 1; later < groups_.size(); ++later) groups_[later].first_item += more;
  is_measured_ = false;
}

void ItemGroups::SetOpen(int group, bool is_open) {
  groups_[group].is_open = is_open;
  // Only lengths change: the items of a closed group keep their numbers and places.
  is_measured_ = false;
}

void ItemGroups::SetSizes(Sizes sizes) {
  if (sizes == sizes_) return;
  sizes_ = sizes;
  is_measured_ = false;
}

const EntryLine& ItemGroups::Line() const {
  if (!std::exchange(is_measured_, true)) {
    line_.Measure(groups_.size(), sizes_.space, [this](size_t group) {
      // With header 40, item 20 and space 5, an open group of 3 takes 115, and Measure adds the
      // last 5. Closed, it takes 45 in all.
      return sizes_.header + (groups_[group].is_open ? static_cast<float>(groups_[group].items) * Step() : 0);
    });
  }
  return line_;
}

float ItemGroups::TopOf(Entry entry) const {
  const auto top = static_cast<float>(Line().StartOf(entry.group));
  return entry.IsHeader() ? top : top + sizes_.header + sizes_.space + static_cast<float>(entry.item) * Step();
}

float ItemGroups::HoveringTop(int group, float scrolled) const {
  // There the header's lower edge meets the end of the group. In that open group of 120 it is 75,
  // so scrolling to 90 leaves the header at 75.
  const float lowest = static_cast<float>(Line().StartOf(group + 1)) - sizes_.space - sizes_.header;
  return std::max(TopOf({group, -1}), std::min(scrolled, lowest));
}

std::vector<int> ItemGroups::InView(float scrolled, float view_length) const {
  std::vector<int> places;
  const float end = scrolled + view_length;
  const int first = std::max(Line().CountUpTo(scrolled + sizes_.space) - 1, 0);  // one more, for the exact edge
  for (int group = first; group < Count() && TopOf({group, -1}) <= end; ++group) {
    const bool is_above = static_cast<float>(Line().StartOf(group + 1)) - sizes_.space < scrolled;
    if (!is_above) places.push_back(PlaceOf({group, -1}));
    if (!IsOpen(group) || is_above) continue;
    // Rounding down may start one item early, which the check in the loop sorts out. Scrolled to
    // 100 in that group, this is 1.4; item 1 ends at 90 and is left out.
    const float passed = Step() > 0 ? (scrolled - TopOf({group, 0}) - sizes_.item) / Step() : 0;
    int item = static_cast<int>(std::clamp(passed, 0.0f, static_cast<float>(ItemsIn(group))));
    for (; item < ItemsIn(group) && TopOf({group, item}) <= end; ++item) {
      if (TopOf({group, item}) + sizes_.item >= scrolled) places.push_back(PlaceOf({group, item}));
    }
  }
  return places;
}

}  // namespace pelm
