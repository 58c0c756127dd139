/*
 * Makes a scroll view rest on whole pages by driving its bar. InitPages hooks into the view's drag
 * callbacks and has the script set up one mark for each page. A released drag, a click on a mark
 * or a step to a neighbour sets target_page_, and Update glides the bar there. The marks change
 * when the glide begins, not when it ends.
 */
#include "ui/scroll/page_scroll_tool.h"

#include <cmath>

#include "config/files/friend_chat_tools.h"
#include "engine/base/clock.h"
#include "engine/ui/controls/scroll_bar.h"
#include "ui/script_call.h"
#include "ui/scroll/re_scroll_rect.h"

namespace pelm {

static constexpr float kGlideTime = 0.1f;  // seconds
static constexpr float kThere = 0.01f;

// Of 5 pages, page 2 stops at 0.5. A single page stops at 0, which also avoids a division by zero.
float PageScrollTool::StopOf(int page) const {
  return count_ > 1 ? static_cast<float>(page) / static_cast<float>(count_ - 1) : 0;
}

void PageScrollTool::InitPages(int count) {
  auto* view = object().Get<ReScrollRect>();
  if (!view) throw engine::NoObject(object().Path() + " needs a ReScrollRect for its pages");
  if (!scrollbar) scrollbar = view->HorizontalBar() ? view->HorizontalBar() : view->VerticalBar();
  view->OnPointerDown = [self = engine::Ref(this)] {
    if (self) self->Hold();
  };
  view->OnPointerUp = [self = engine::Ref(this)] {
    if (self) self->LetGo();
  };
  count_ = std::max(count, 0);
  target_page_ = 0;
  if (bottomParent) {
    FriendChatTools::DeleteAllChilds(*bottomParent);
    marks_.clear();
  }
  const auto marked = [this] { return static_cast<int>(marks_.size()); };  // the script may set up other pages
  // The count is read again each time round, because a call of InitPages from within the script
  // changes both count_ and marks_.
  while (bottomParent && bottomPrefab && marked() < count_) {
    marks_.emplace_back(bottomPrefab.CopyTo(*bottomParent));
    CallWithSelf(onInitBottomItemLua, self_, marks_.back(), marked() - 1);
  }
  if (count_ > 0) ShowPage(0);
}

void PageScrollTool::ShowPage(int page) {
  page_ = shown_page_ = page;
  for (size_t i = 0; i < marks_.size(); ++i) {
    const int marked = static_cast<int>(i);
    if (marks_[i]) CallWithSelf(OnShowBottomItemLua, self_, marks_[i], marked, marked == page);
  }
}

// ---- Gliding

void PageScrollTool::Hold() {
  is_held_ = true;
  // Otherwise Update would go on setting the bar against the finger.
  is_gliding_ = false;
}

/// A page reaches half-way to the next. At the very start of the bar nothing changes.
void PageScrollTool::LetGo() {
  is_held_ = false;
  if (!scrollbar || count_ < 1) return;
  const float value = scrollbar->Value();
  // With 5 pages, a value of 0.6 gives 2.4 - 0.5 = 1.9 and so page 2. Exactly half-way, at 0.625,
  // the lower page 2 wins over 3.
  if (value > 0) target_page_ = static_cast<int>(std::ceil(value * static_cast<float>(count_ - 1) - 0.5f));
  is_gliding_ = true;
  speed_ = 0;
}

void PageScrollTool::OnPointerLost(engine::PointerEvent& /*event*/) {
  // A drag that ended normally has cleared is_held_, so it isn't let go twice.
  if (is_held_) LetGo();
}

void PageScrollTool::GlideTo(int page) {
  // This also stops the left and right clicks at the last and the first page.
  if (page < 0 || page >= count_) return;
  target_page_ = page;
  is_gliding_ = true;
}

void PageScrollTool::OnBottomClick(int page) {
  if (page < 0 || page >= count_) return;
  ShowPage(page);
  GlideTo(page);
}

void PageScrollTool::Update() {
  const float seconds = engine::The<engine::Clock>().FrameTime();
  // In a frame that takes no time the glide stays pending and goes on later.
  if (!is_gliding_ || !scrollbar || seconds <= 0) return;
  page_ = target_page_;
  if (shown_page_ != page_) ShowPage(page_);
  const float stop = StopOf(target_page_), value = scrollbar->Value();
  // The damping only creeps up to the stop, so the last hundredth of the bar is skipped by setting
  // the exact value.
  is_gliding_ = std::abs(value - stop) > kThere;
  if (!is_gliding_) return scrollbar->SetValue(stop);
  scrollbar->SetValue(engine::SmoothDamp(value, stop, speed_, kGlideTime, seconds));
}

void PageScrollTool::Describe(engine::TypeOf<PageScrollTool>& type) {
  type.ForScripts()
      .Field<&PageScrollTool::scrollbar>()
      .Field<&PageScrollTool::bottomParent>()
      .Field<&PageScrollTool::bottomPrefab>()
      .Field<&PageScrollTool::onInitBottomItemLua>()
      .Field<&PageScrollTool::OnShowBottomItemLua>()
      .Method<&PageScrollTool::SetSelf>()
      .Method<&PageScrollTool::InitPages>()
      .Method<&PageScrollTool::OnLeftClick>()
      .Method<&PageScrollTool::OnRightClick>()
      .Method<&PageScrollTool::OnBottomClick>()
      .Method<&PageScrollTool::SetSelectPage>();
}

}  // namespace pelm
