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
    item = &Prefab->Copy();
    item->SetParent(&object());
    item->SetLocalScale(engine::kOne);
    item->SetLocalRotation(engine::kNoRotation);
  } else {
    item = free_.front().Get();
    free_.pop_front();
  }
  --pending_;
  item->SetSiblingIndex(object().ChildCount());
  item->SetActive(true);
  const auto hiding = timers_.Wait(RemainSeconds, [this, shown = engine::Ref(item)] { ForceHide(shown.Get()); });
  shown_.push_back({item, The<engine::Clock>().Time(), hiding});
  OnShowNext(item);
}

void UIReplaceDisplayItem::Hide(size_t place) {
  const Entry entry = shown_[place];
  shown_.erase(shown_.begin() + static_cast<ptrdiff_t>(place));
  entry.hiding->Stop();
  if (!entry.item) return;
  entry.item->SetActive(false);
  free_.push_back(entry.item);
  OnHide(entry.item);
}

void UIReplaceDisplayItem::ForceHide(SceneObject* item) {
  const auto entry = std::ranges::find(shown_, item, [](const Entry& entry) { return entry.item.Get(); });
  if (entry == shown_.end()) return;
  Hide(static_cast<size_t>(entry - shown_.begin()));
  ShowNext();
}

void UIReplaceDisplayItem::Replace() {
  while (pending_ > 0 && !shown_.empty() && The<engine::Clock>().Time() - shown_.front().shown_at >= MinSeconds) {
    Hide(0);
    ShowNext();
  }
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
