/*
 * Keeps one item for each entry that is shown. Show takes back what is no longer wanted, then
 * borrows, fills and places the rest through the callbacks lend, fill, take_back and place.
 * Filling is remembered for each entry, so an item that stays is only placed again.
 */
#include "ui/lists/parts/live_items.h"

#include <algorithm>
#include <numeric>

namespace pelm {

LiveItems::Item* LiveItems::At(int entry) const {
  const auto live = live_.find(entry);
  return live == live_.end() ? nullptr : live->second.item.Get();
}

std::vector<int> LiveItems::Entries() const {
  std::vector<int> entries;
  for (const auto& [entry, live] : live_) entries.push_back(entry);
  return entries;
}

void LiveItems::Show(std::vector<int> entries) {
  wanted_ = std::move(entries);
  // Entries() is a copy, as TakeBack removes from live_ during the loop. The wanted entries must
  // be sorted for the binary search.
  for (int entry : Entries()) {
    if (!std::ranges::binary_search(wanted_, entry)) TakeBack(entry);
  }
  for (size_t i = 0; i < wanted_.size(); ++i) {
    const int entry = wanted_[i];
    // An item that was destroyed counts as missing too, and its replacement starts unfilled.
    if (!At(entry)) {
      Item* item = lend(entry);
      if (!item) return;
      live_[entry] = {*item};
    }
    if (!live_[entry].is_filled) Fill(entry);
    // Looked up again, since filling may have removed the item.
    if (Item* item = At(entry)) place(*item, entry);
  }
}

void LiveItems::ShowRange(int first, int end) {
  std::vector<int> entries(std::max(end - first, 0));
  std::iota(entries.begin(), entries.end(), first);
  Show(std::move(entries));
}

void LiveItems::Fill(int entry) {
  Item* item = At(entry);
  if (!item) return;
  // Marked before the call, so that a FillLater made during it isn't overwritten.
  live_[entry].is_filled = true;
  fill(*item, entry);
}

void LiveItems::FillAll() {
  for (int entry : Entries()) Fill(entry);
}

void LiveItems::FillLater(int from_entry) {
  for (auto live = live_.lower_bound(from_entry); live != live_.end(); ++live) live->second.is_filled = false;
}

void LiveItems::TakeBack(int entry) {
  // The entry is already gone from live_ when take_back runs.
  auto live = live_.extract(entry);
  if (live && live.mapped().item) take_back(*live.mapped().item, entry);
}

void LiveItems::Erase(int at, int count) {
  for (int entry : Entries()) {
    if (entry >= at && entry < at + count) TakeBack(entry);
  }
  // Erasing 2 at 3 frees entries 3 and 4, then 5 becomes 3. Taking them back first keeps the moved
  // ones from landing on live entries.
  Move(at + count, -count);
}

void LiveItems::Move(int from, int by) {
  std::map<int, Live> moved;
  for (auto& [entry, live] : live_) moved[entry < from ? entry : entry + by] = std::move(live);
  live_ = std::move(moved);
}

}  // namespace pelm
