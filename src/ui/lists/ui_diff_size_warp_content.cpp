/*
 * Lays out a list from the sizes in data_ and keeps items only for the entries around the view.
 * The first AddItem sets up the view, the pool and the handlers for the finger. A change then goes
 * through Refresh: Measure brings line_ up to date, FitContent sizes the content, FirstIndex finds
 * where the view begins, and items_ lends, fills and places what lies from there on. Code that
 * changes data_ must reset measured_for_ or extend line_ before that.
 */
#include "ui/lists/ui_diff_size_warp_content.h"

#include "ui/script_call.h"
#include "ui/scroll/re_scroll_rect.h"
#include "ui/scroll/snap.h"

namespace pelm {

using engine::Area;
using engine::SceneObject;
using engine::Vector2;

// A place counts in data_, while the callbacks get the index that the entry there carries.
UIDiffSizeWarpContent::UIDiffSizeWarpContent() {
  items_.lend = [this](int place) { return pool_.Lend(place); };
  items_.take_back = [this](SceneObject& item, int place) { pool_.TakeBack(item, place); };
  items_.place = [this](SceneObject& item, int place) {
    Area::On(item).SetAnchoredPosition(PlaceOf(data_[place].index));
  };
  items_.fill = [this](SceneObject& item, int place) {
    const int index = data_[place].index;
    if (onInitializeItem) onInitializeItem(item, index);
    CallWithSelf(onInitializeItemLua, self_, item, index);
  };
}

ReScrollRect* UIDiffSizeWarpContent::_ScrollRect() const { return object().Get<ReScrollRect>(); }

Area* UIDiffSizeWarpContent::_Content() const {
  const ReScrollRect* view = _ScrollRect();
  return view ? view->content.Get() : nullptr;
}

// Missing parts throw before anything has changed. Otherwise the list starts empty, though what is
// queued at its ends stays.
void UIDiffSizeWarpContent::SetUp() {
  if (!_Content() || !itemPrefab) {
    throw engine::NoObject(object().Path() + " needs a ReScrollRect with content, and an itemPrefab");
  }
  view_ = _ScrollRect();
  view_->on_changed.RemoveAll();
  scrolling_ = view_->on_changed.Subscribe([this](Vector2) { Scrolled(); });
  FollowFinger();
  view_->horizontal = layout == Layout::Horizontal;
  view_->vertical = layout == Layout::Vertical;
  RewindContent(*view_, Axis());
  // Read only here, so another size of the view counts from the next set-up on.
  view_size_ = (view_->viewport ? *view_->viewport : Area::On(object())).Size();

  SetData({});
  pool_.Open(itemPrefab, 4, view_->content->object(), *this);
}

// ---- Entries

void UIDiffSizeWarpContent::AddItem(int index, Vector2 size, LoadType mode) {
  if (!is_set_up_) SetUp();
  // Set after SetUp, so that the next call tries again if it threw.
  is_set_up_ = true;
  const ListItemData entry{index, size};
  if (mode == LoadType::Top) top_.queue.push_back(entry);
  if (mode == LoadType::Bottom) bottom_.queue.push_back(entry);
  if (mode != LoadType::Default) return;

  // Must come before push_back: if it measures anew, it takes in all of data_, and Add would then
  // count the new entry twice.
  Measure();
  data_.push_back(entry);
  line_.Add(size[Axis()]);
  // Moves the content before Refresh, which looks for the first entry at the content's position.
  ShowEnd();
  Refresh();
}

void UIDiffSizeWarpContent::ClearItems() {
  SetUp();
  // Entries on their way into the list are dropped with it. Of 5 queued with 3 leaving, 2 stay,
  // and leaving at 0 tells the waiting TakeIn to give up.
  for (End* end : {&top_, &bottom_}) {
    end->queue.erase(end->queue.begin(), end->queue.begin() + std::exchange(end->leaving, 0));
  }
  Refresh();
}

void UIDiffSizeWarpContent::SetData(std::vector<ListItemData> data) {
  items_.Clear();
  data_ = std::move(data);
  // Layout and spacing may be the same as before, so without this Measure would keep the old
  // sizes.
  measured_for_.reset();
}

// ---- The layout

void UIDiffSizeWarpContent::Measure() {
  const std::pair now(layout, spacing[Axis()]);
  if (measured_for_ == now) return;
  measured_for_ = now;
  line_.Measure(data_.size(), now.second, [this, axis = Axis()](size_t i) { return data_[i].itemSize[axis]; });
}

void UIDiffSizeWarpContent::ShowEnd() {
  // A line of 900 in a view of 600 hides 300, and the content moves up by that much to show its
  // end.
  const float hidden = static_cast<float>(line_.Length()) - view_size_.y;
  if (needMoveTop && layout == Layout::Vertical && hidden > 0) {
    view_->content->SetAnchoredPosition({0, hidden});
  }
}

void UIDiffSizeWarpContent::FitContent() {
  Vector2 size = view_size_;
  size[Axis()] = static_cast<float>(line_.Length());
  view_->content->SetSize(size);
}

Vector2 UIDiffSizeWarpContent::PlaceOf(int index) const {
  // Needs at least one entry: with none, the upper bound would be -1, which clamp doesn't allow
  // below a lower bound of 0.
  const auto start = static_cast<float>(line_.StartOf(std::clamp(index, 0, line_.Count() - 1)));
  return layout == Layout::Vertical ? Vector2(0, -start) : Vector2(start, 0);
}

/// A vertical list lets go of an entry one gap later than a horizontal one. Scrolled beyond all of them, it shows the
/// first again.
int UIDiffSizeWarpContent::FirstIndex() const {
  const Vector2 place = view_->content->AnchoredPosition();
  const float gap = spacing[Axis()];
  const int passed = line_.CountUpTo(layout == Layout::Vertical ? place.y - gap : gap - place.x);
  return passed < line_.Count() ? passed : 0;
}

void UIDiffSizeWarpContent::Refresh() {
  if (!view_ || !view_->content) return;
  Measure();
  FitContent();
  first_index_ = FirstIndex();
  const int visible = line_.CountCovering(first_index_, view_size_[Axis()]) + 1;
  // If 5 of 20 entries cover the view, visible is 6 and the divisor 16: the part is 1/16 with
  // entry 0 in front and 1 with entry 15. It is worked out before the items are filled, as scripts
  // may change the list then.
  const float progress =
      static_cast<float>(first_index_ + 1) / static_cast<float>(std::max(line_.Count() + 2 - visible, 1));
  // Asks for up to two entries more than cover the view, because Scrolled lays out again only when
  // another entry comes first.
  items_.ShowRange(first_index_, std::min(first_index_ + visible + 1, line_.Count()));
  OnProgress(std::clamp(progress, 0.0f, 1.0f));
}

void UIDiffSizeWarpContent::Scrolled() {
  Measure();
  if (FirstIndex() != first_index_) Refresh();
}

void UIDiffSizeWarpContent::OnPointerClick(engine::PointerEvent& event) {
  for (int place : items_.Entries()) {
    const SceneObject* item = items_.At(place);
    // Stops at the first hit, so the search doesn't go on after OnClick has changed the list.
    if (item && Area::Of(*item)->Contains(event.position, event.camera.Get())) return OnClick(place);
  }
}

void ListItemData::Describe(engine::TypeOf<ListItemData>& type) {
  type.Field<&ListItemData::index>().Field<&ListItemData::itemSize>();
}

void UIDiffSizeWarpContent::Describe(engine::TypeOf<UIDiffSizeWarpContent>& type) {
  using List = UIDiffSizeWarpContent;
  // A pointer to a method carries no default arguments, so AddItem is given in two forms. A mode
  // outside LoadType adds nothing.
  type.ForScripts()
      .Field<&List::layout>()
      .Field<&List::spacing>()
      .Field<&List::needMoveTop>()
      .Field<&List::itemPrefab>()
      .Field<&List::alignment>()
      .Field<&List::onInitializeItemLua>()
      .Field<&List::onLoadHistoryItemLua>()
      .Field<&List::onHistoryAddLua>()
      .Field<&List::onLoadNewItemLua>()
      .Field<&List::onNewItemAddLua>()
      .Computed("lstData", &List::Data, &List::SetData)
      .Computed("lstTopData", &List::QueuedAtTop, &List::SetQueuedAtTop)
      .Computed("_ScrollRect", &List::_ScrollRect)
      .Computed("_Content", &List::_Content)
      .Method<&List::SetSelf>()
      .Method("AddItem", [](List& self, int index, Vector2 size) { self.AddItem(index, size); })
      .Method("AddItem",
              [](List& self, int index, Vector2 size, int mode) { self.AddItem(index, size, LoadType(mode)); })
      .Method<&List::Refresh>()
      .Method<&List::ClearItems>()
      .Method<&List::OnPointerClick>()
      .Method<&List::OnClick>()
      .Method<&List::OnProgress>();
}

}  // namespace pelm
