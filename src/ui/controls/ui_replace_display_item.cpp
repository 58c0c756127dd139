/*
 * Keeps up to MaxCount copies of a prefab on show and counts further requests in pending_. AddOne
 * fills a free place or tries Replace, which hides the oldest items once they have had MinSeconds.
 * Each item also has a timer that calls ForceHide after RemainSeconds. Hidden copies go to free_
 * and are used again before new ones are made.
 */
#include "ui/controls/ui_replace_display_item.h"

#include "engine/base/clock.h"

namespace pelm {

using engine::SceneObject;
using engine::The;

void UIReplaceDisplayItem::AddOne() {
  ++pending_;
  if (HasRoom())
    ShowNext();
  else
    Replace();
}

void UIReplaceDisplayItem::ShowNext() {
  if (pending_ < 1 || !HasRoom() || !Prefab) return;
  while (!free_.empty() && !free_.front()) free_.pop_front();
  SceneObject* item;
  if (free_.empty()) {
    item = &Prefab.CopyTo(object());
    item->SetPosition(Prefab->Position());
    item->SetLocalRotation(engine::kNoRotation);
  } else {
    item = free_.front().Get();
    free_.pop_front();
  }
  --pending_;
  item->SetSiblingIndex(object().ChildCount());
  item->SetActive(true);
  const auto hiding = timers_.Wait(RemainSeconds, [this, shown = engine::Ref(item)] { ForceHide(shown.Get()); });
  // Listed before the callback, so that OnShowNext may already hide the item.
  shown_.push_back({item, The<engine::Clock>().Time(), hiding});
  OnShowNext(item);
}

void UIReplaceDisplayItem::Hide(size_t place) {
  const Entry entry = shown_[place];
  shown_.erase(shown_.begin() + static_cast<ptrdiff_t>(place));
  // Otherwise the old timer would hide this copy in its next use.
  entry.hiding->Stop();
  if (!entry.item) return;
  entry.item->SetActive(false);
  free_.push_back(entry.item);
  // Comes last, when the lists agree again: the callback may call AddOne, which can reuse this
  // copy at once.
  OnHide(entry.item);
}

void UIReplaceDisplayItem::ForceHide(SceneObject* item) {
  const auto entry = std::ranges::find(shown_, item, [](const Entry& entry) { return entry.item.Get(); });
  if (entry == shown_.end()) return;
  Hide(static_cast<size_t>(entry - shown_.begin()));
  ShowNext();
}

/// Replaces only what is there now. What the callbacks ask for meanwhile waits for the next frame.
void UIReplaceDisplayItem::Replace() {
  const auto may_go = [this] { return The<engine::Clock>().Time() - shown_.front().shown_at >= MinSeconds; };
  if (replaceable_ > 0) return;
  // With 3 shown, 5 pending and MinSeconds 0, three are replaced now and two wait.
  for (replaceable_ = static_cast<int>(shown_.size()); replaceable_ > 0; --replaceable_) {
    // The first is the oldest, so if it must stay, the rest must too.
    if (pending_ < 1 || shown_.empty() || !may_go()) break;
    Hide(0);
    ShowNext();
  }
  replaceable_ = 0;
}

void UIReplaceDisplayItem::Update() {
  timers_.OnUpdate(The<engine::Clock>().FrameTime());
  Replace();
}

void UIReplaceDisplayItem::Describe(engine::TypeOf<UIReplaceDisplayItem>& type) {
  type.ForScripts()
      .Field<&UIReplaceDisplayItem::MaxCount>()
      .Field<&UIReplaceDisplayItem::RemainSeconds>()
      .Field<&UIReplaceDisplayItem::MinSeconds>()
      .Field<&UIReplaceDisplayItem::Prefab>()
      .Field<&UIReplaceDisplayItem::OnShowNext>()
      .Field<&UIReplaceDisplayItem::OnHide>()
      .Method<&UIReplaceDisplayItem::AddOne>()
      .Method<&UIReplaceDisplayItem::ForceHide>();
}

}  // namespace pelm
