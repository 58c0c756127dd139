// What happens when a player drags a list of different sizes to one of its ends.

#include "engine/ui/controls/scroll_bar.h"
#include "ui/lists/ui_diff_size_warp_content.h"
#include "ui/script_call.h"
#include "ui/scroll/re_scroll_rect.h"

namespace pelm {

static constexpr float kBeforeTheNext = 1, kOnTheWay = 0.2f;  // seconds

// Entries that are leaving stay in front, since TakeIn counts them from the beginning. With 3
// leaving and 4 given, the queue holds 7.
void UIDiffSizeWarpContent::SetQueuedAtTop(const std::vector<ListItemData>& queue) {
  top_.queue.resize(top_.leaving);
  top_.queue.insert(top_.queue.end(), queue.begin(), queue.end());
}

void UIDiffSizeWarpContent::FollowFinger() {
  // The view keeps this handler and may call it after the list is gone, hence the checked
  // reference.
  view_->OnPointerDownWithParam = [self = engine::Ref(this)](engine::PointerEvent event) {
    if (self) self->drag_began_ = event.position;
  };
  view_->OnPointerUpWithParam = [self = engine::Ref(this)](engine::PointerEvent event) {
    if (self) self->EndDrag(event.position);
  };
}

void UIDiffSizeWarpContent::EndDrag(engine::Vector2 finger) {
  drag_ended_ = finger;
  const auto bar = layout == Layout::Vertical ? view_->VerticalBar() : view_->HorizontalBar();
  if (!bar || !IsActive()) return;
  if (bar->Value() == 1) StartRoutine(Load(top_));
  if (bar->Value() == 0) StartRoutine(Load(bottom_));
}

engine::Routine UIDiffSizeWarpContent::Load(End& end) {
  // Returns before Opening exists, so a call that is turned away can't open the end for others.
  if (!std::exchange(end.is_open, false)) co_return;
  struct Opening {  // also when the list is hidden meanwhile
    End& end;
    ~Opening() { end.is_open = true; }
  } opening{end};
  if (end.queue.empty()) CallWithSelf(&end == &top_ ? onLoadHistoryItemLua : onLoadNewItemLua, self_);
  // The script may have queued entries during its call, or hidden the list. What it queues later
  // waits for the next drag to this end.
  if (!end.queue.empty() && !data_.empty() && IsActive()) StartRoutine(TakeIn(end));
  co_await engine::Seconds(kBeforeTheNext);
}

engine::Routine UIDiffSizeWarpContent::TakeIn(End& end) {
  // Entries queued during the wait aren't counted and stay behind.
  end.leaving = static_cast<int>(end.queue.size());
  struct Staying {  // what hasn't come in
    End& end;
    ~Staying() { end.leaving = 0; }
  } staying{end};
  co_await engine::Seconds(kOnTheWay);
  if (end.leaving == 0) co_return;  // the list was cleared

  const auto left = end.queue.begin() + end.leaving;
  const std::vector<ListItemData> entries(end.queue.begin(), left);
  end.queue.erase(end.queue.begin(), left);
  // Zero before scripts run: ClearItems or SetQueuedAtTop would otherwise count entries that have
  // already left.
  end.leaving = 0;
  const bool is_top = &end == &top_;
  data_.insert(is_top ? data_.begin() : data_.end(), entries.begin(), entries.end());
  for (size_t i = 0; i < data_.size(); ++i) data_[i].index = static_cast<int>(i);
  // Items in view move on with their entries: after 3 new ones, the item of entry 0 belongs to
  // entry 3.
  if (is_top) items_.Insert(0, static_cast<int>(entries.size()));
  measured_for_.reset();
  CallWithSelf(is_top ? onHistoryAddLua : onNewItemAddLua, self_);

  Refresh();
  // For entries of 100 and 60 with spacing 10 and a drag of 120, the top gives 110 + 70 - 120 =
  // 60. At the bottom only the first new entry counts: 120 + 110 = 230.
  float way = std::abs(drag_ended_.y - drag_began_.y);
  if (is_top) {
    way = -way;
    for (const ListItemData& entry : entries) way += entry.itemSize.y + spacing.y;
  } else {
    way += entries.front().itemSize.y + spacing.y;
  }
  if (engine::Area* content = _Content())
    content->SetAnchoredPosition(content->AnchoredPosition() + engine::Vector2(0, way));
}

}  // namespace pelm
