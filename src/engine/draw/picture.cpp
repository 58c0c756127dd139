/*
 * Builds the shared list of items and finds where two such lists look different. DifferenceTo
 * compares items by address, while operator== also looks at their content.
 */
#include "engine/draw/picture.h"

#include <algorithm>
#include <unordered_map>

namespace engine {

void Picture::Add(Item item) {
  item.Measure();
  if (!item.bounds.IsEmpty()) items_.push_back(std::make_shared<const Item>(std::move(item)));
}

void Picture::Add(const std::vector<std::shared_ptr<const Item>>& items) {
  items_.insert(items_.end(), items.begin(), items.end());
}

Regions Picture::DifferenceTo(const Picture& other) const {
  auto [first, other_first] = std::ranges::mismatch(items_, other.items_);
  auto last = items_.end();
  auto other_last = other.items_.end();
  while (last != first && other_last != other_first && last[-1] == other_last[-1]) --last, --other_last;

  // Those between that are in both, and in the same order, look the same too.
  std::unordered_map<const Item*, ptrdiff_t> places;
  // If an item occurs twice in the other list, emplace keeps its first place; the second one then
  // counts as different, which only adds area.
  for (auto it = other_first; it != other_last; ++it) places.emplace(it->get(), it - other_first);
  std::vector<bool> is_kept(other_last - other_first);
  Regions difference;
  for (ptrdiff_t next = 0; first != last; ++first) {
    auto found = places.find(first->get());
    // Kept places must rise. With B C here and C B there, B is kept at place 1 and next becomes 2,
    // so C at place 0 fails and its bounds are added from both lists.
    if (found != places.end() && found->second >= next) {
      is_kept[found->second] = true;
      next = found->second + 1;
    } else {
      difference.Add((*first)->bounds);
    }
  }
  for (auto it = other_first; it != other_last; ++it) {
    if (!is_kept[it - other_first]) difference.Add((*it)->bounds);
  }
  return difference;
}

bool Picture::operator==(const Picture& other) const {
  return std::ranges::equal(items_, other.items_, [](const auto& a, const auto& b) { return a == b || *a == *b; });
}

}  // namespace engine
