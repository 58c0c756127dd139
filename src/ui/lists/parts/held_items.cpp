#include "ui/lists/parts/held_items.h"

#include "engine/input/pointers.h"

namespace pelm {

HeldItems::Item* HeldItems::Take(int entry) {
  Item* item = held_.contains(entry) ? held_.extract(entry).mapped().Get() : nullptr;
  if (!item) return nullptr;
  if (item->Parent()) item->SetSiblingIndex(item->Parent()->ChildCount());  // in front, as a new one is
  item->SetActive(true);
  return item;
}

void HeldItems::GiveUp(Item& item, int entry) {
  auto given_up = std::exchange(held_, {});  // the finger may have let go of those by now
  given_up.emplace(entry, item);
  for (const auto& [place, given] : given_up) {
    if (!given) continue;
    if (!engine::The<engine::Pointers>().IsHeld(*given)) {
      let_go_(*given);
      continue;
    }
    given->SetActive(false);
    held_.emplace(place, given);
  }
}

void HeldItems::LetGoOfAll() {
  for (const auto& [entry, item] : std::exchange(held_, {})) {
    if (item) let_go_(*item);
  }
}

}  // namespace pelm
