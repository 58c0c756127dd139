/*
 * Shows a long list with items only for the lines in view, where a line is a row or a column. Init
 * keeps the count, and Build opens the pool, sizes the content and shows the first line. When
 * scrolling reaches another line, setUpdateRectItem hands a range of indexes to items_, which
 * works through the callbacks set in the constructor. AddItem and DelItem change the count and
 * leave refilling to the next Update. The Aim methods turn an item's number into a scroll
 * position.
 */
#include "ui/lists/ui_warp_content.h"

#include <cmath>

#include "engine/base/log.h"
#include "engine/ui/controls/scroll_bar.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/layout/grid_layout.h"
#include "ui/layout/area_length.h"
#include "ui/script_call.h"

namespace pelm {

using engine::Axis;
using engine::kHorizontal;
using engine::kVertical;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

UIWarpContent::UIWarpContent() {
  items_.lend = [this](int index) { return Lend(index); };
  items_.take_back = [this](SceneObject& item, int index) { pool_.TakeBack(item, index); };
  items_.place = [this](SceneObject& item, int index) { Place(item, index); };
  items_.fill = [this](SceneObject& item, int index) {
    if (onInitializeItem) onInitializeItem(item, index);
    CallWithSelf(onInitializeItemLua, self_, item, index);
  };
}

// ---- Where items lie

Vector3 UIWarpContent::getLocalPositionByIndex(int index) const {
  if (arrangement == Arrangement::Ignore) return engine::kZero;
  const int line = index / PerLine(), place = index % PerLine();
  const bool is_row = arrangement == Arrangement::Vertical;
  return {static_cast<float>(is_row ? place : line) * (cellWidth + cellWidthSpace),
          static_cast<float>(is_row ? line : place) * -(cellHeight + cellHeightSpace), 0};
}

void UIWarpContent::Place(SceneObject& item, int index) const {
  // An active grid places its children itself. Until ChooseGrid has found one, items are placed
  // here.
  if (!grid_ || !grid_->IsActive()) item.SetLocalPosition(getLocalPositionByIndex(index));
  if (!notIndexingAuto && item.SiblingIndex() != index) item.SetSiblingIndex(index);
}

void UIWarpContent::FitContent() {
  if (arrangement == Arrangement::Ignore || !content) return;
  // Divides in floats so that a part-filled line counts whole. Seven items, three per line, make 3
  // lines; cells of 200 with spaces of 10 then give 620 for rows and 630 for columns.
  const float lines = std::ceil(static_cast<float>(count_) / static_cast<float>(PerLine()));
  const float spaces = Along() == kVertical ? lines - 1 : lines;  // columns have one behind the last, too
  SetLength(*content, Along(), lines * Cell() + spaces * Space());
}

float UIWarpContent::ScrolledBy() const {
  const Vector2 place = content->AnchoredPosition();
  // Content moves up in rows but left in columns, so x changes its sign to make both grow towards
  // the end. ScrollBy does the same in reverse.
  return Along() == kVertical ? place.y : -place.x;
}

void UIWarpContent::ScrollBy(float distance) {
  Vector2 place = content->AnchoredPosition();
  place[Along()] += Along() == kVertical ? distance : -distance;
  content->SetAnchoredPosition(place);
}

int UIWarpContent::FirstLine() const {
  if (arrangement == Arrangement::Ignore || Step() <= 0 || !content) return 0;
  return static_cast<int>(std::min(std::max(ScrolledBy(), 0.0f) / Step(), 1e9f));
}

// ---- What is in the list

void UIWarpContent::Init(int count) {
  // Kept even if Build gives up because the list isn't active yet; OnCreate then builds with it.
  requested_ = std::max(count, 0);
  Build();
}

void UIWarpContent::Build() {
  if (!WasActive() || !requested_ || !HasParts("UIWarpContent")) return;
  items_.Clear();
  pool_.Open(goItemPrefab, 4, content->object(), *this);
  // Set before FitContent and setUpdateRectItem, which both read it.
  count_ = *requested_;
  FitContent();
  FollowView();
  if (arrangement != Arrangement::Ignore) RewindContent(*scrollRect, Along());
  setUpdateRectItem(0);
  if (!grid_) ChooseGrid();
}

SceneObject* UIWarpContent::Lend(int index) {
  SceneObject* item = pool_.Lend(index);
  if (item && ChangeItemSize) engine::Area::On(*item).SetSizeDelta({cellWidth, cellHeight});
  return item;
}

void UIWarpContent::ChooseGrid() {
  if (!content || !(grid_ = content->object().Get<engine::GridLayout>())) return;
  // The limit itself still fits: with FixMaxCount 5, five items use the grid and six scroll.
  const bool scrolls = count_ > FixMaxCount;
  grid_->SetEnabled(!scrolls);
  scrollRect->SetEnabled(scrolls);
  if (auto* image = object().Get<engine::Image>()) image->catches_pointer = scrolls;
}

void UIWarpContent::AddItem(int index) {
  // An index equal to the count appends. DelItem refuses it, as there is no such item.
  if (index < 0 || index > count_) return;
  ++count_;
  ChangedFrom(index);
}

void UIWarpContent::DelItem(int index) {
  if (index < 0 || index >= count_) return;
  --count_;
  ChangedFrom(index);
}

void UIWarpContent::ChangedFrom(int index) {
  const std::vector<int> in_view = items_.Entries();
  // Read before the range changes. With items 0 to 4 in view, a change at 2 needs a refill and one
  // at 9 doesn't; an earlier request stays set.
  needs_filling_ |= !in_view.empty() && in_view.back() >= index;
  FitContent();
  setUpdateRectItem(FirstLine());
}

void UIWarpContent::ClearItems() {
  count_ = 0;
  items_.Clear();
}

// Only sets a flag, so many calls in one frame cost a single refill.
void UIWarpContent::UpdateItem(int index) { needs_filling_ |= items_.At(index) != nullptr; }

void UIWarpContent::Refresh() { items_.FillAll(); }

// ---- What is in view

void UIWarpContent::setUpdateRectItem(int line) {
  if (line < 0) return;
  line_ = line;
  const auto index_of = [this](int64_t line) { return static_cast<int>(std::min<int64_t>(line * PerLine(), count_)); };
  items_.ShowRange(index_of(line), index_of(int64_t{line} + std::max(viewCount, 0)));
}

void UIWarpContent::Scrolled() {
  if (const int line = FirstLine(); line != line_) setUpdateRectItem(line);
}

void UIWarpContent::Update() {
  SnappingList::Update();
  if (!needs_filling_) return;
  items_.FillAll();
  needs_filling_ = false;
}

void UIWarpContent::LateUpdate() {
  FitContent();
  SnappingList::LateUpdate();
}

void UIWarpContent::TellStop() {
  if (onStop) onStop();
  if (!scrollRect) return;
  const auto bar = arrangement == Arrangement::Vertical     ? scrollRect->VerticalBar()
                   : arrangement == Arrangement::Horizontal ? scrollRect->HorizontalBar()
                                                            : nullptr;
  onStopLua(bar ? bar->Value() : 0);
}

void UIWarpContent::ResetPos() {
  if (!content || !scrollRect) return;
  RewindContent(*scrollRect, arrangement == Arrangement::Horizontal ? kHorizontal : kVertical);
  setUpdateRectItem(0);
}

void UIWarpContent::SetItemInView(int index) {
  const int line = index - viewCount;
  if (line < 0 || !content || !scrollRect) return;
  if (arrangement != Arrangement::Ignore) {
    const float start = Step() * static_cast<float>(line);
    const float shown = static_cast<float>(viewCount) * Step() - Space();
    if (ScrolledBy() <= start) ScrollBy(start + shown - engine::Area::On(object()).Size()[Along()]);
  }
  setUpdateRectItem(FirstLine());
}

// ---- Aiming

void UIWarpContent::AimAtFirstPos(int number) { AimAt(number, Step() * static_cast<float>(number - 1)); }

void UIWarpContent::AimAtCenterPos(int number) {
  // With visibleCount 5, number 8 asks for 5 steps: items 6 to 10 are in view, with 8 in the
  // middle.
  AimAt(number, Step() * static_cast<float>(number - (visibleCount + 1) / 2));
}

void UIWarpContent::AimAtEndPos(int number) {
  AimAt(number, offsetForVisible + Step() * static_cast<float>(number - visibleCount));
}

void UIWarpContent::AimAtLastPos(int count, int number, Vector2 offset) {
  const float distance = offset.x + (cellWidth + cellWidthSpace) * static_cast<float>(count - number);
  AimAt(number, arrangement == Arrangement::Horizontal ? -distance : distance);
}

void UIWarpContent::AimAt(int number, float distance) {
  if (count_ < number || !scrollRect) return;
  if (arrangement == Arrangement::Ignore) {
    if (count_ >= visibleCount) engine::The<engine::Log>().Info("not support type");
    return;
  }
  if (count_ < visibleCount) return scrollRect->SetPosition(Along(), 0);  // all are in view

  float longest = offsetForVisible + Step() * static_cast<float>(count_ - visibleCount);
  if (Along() == kHorizontal) longest += cellWidthSpace;
  // With 20 items, 5 of them visible, a step of 200 and no offset, the longest way in rows is
  // 3000. A distance of 1000 is a third of it, and becomes position 2/3 because rows count from
  // the bottom.
  const float part = longest > 0 ? std::clamp(distance / longest, 0.0f, 1.0f) : 0;
  scrollRect->SetPosition(Along(), Along() == kVertical ? 1 - part : part);
  if (Along() == kVertical && engine::Near(part, 0)) setUpdateRectItem(0);
}

void UIWarpContent::OnDestroy() {
  SnappingList::OnDestroy();
  pool_.Close();
}

void UIWarpContent::Describe(engine::TypeOf<UIWarpContent>& type) {
  type.ForScripts()
      .Base<SnappingList>()
      .Field<&UIWarpContent::arrangement>()
      .Field<&UIWarpContent::maxPerLine>()
      .Field<&UIWarpContent::cellWidth>()
      .Field<&UIWarpContent::cellHeight>()
      .Field<&UIWarpContent::cellWidthSpace>()
      .Field<&UIWarpContent::cellHeightSpace>()
      .Field<&UIWarpContent::viewCount>()
      .Field<&UIWarpContent::FixMaxCount>()
      .Field<&UIWarpContent::visibleCount>()
      .Field<&UIWarpContent::offsetForVisible>()
      .Field<&UIWarpContent::notIndexingAuto>()
      .Field<&UIWarpContent::ChangeItemSize>()
      .Computed("GetCurrentScrollPerLineIndex", &UIWarpContent::GetCurrentScrollPerLineIndex)
      .Method<&UIWarpContent::Init>()
      .Method<&UIWarpContent::UpdateItem>()
      .Method<&UIWarpContent::setUpdateRectItem>()
      .Method<&UIWarpContent::AddItem>()
      .Method<&UIWarpContent::ClearItems>()
      .Method<&UIWarpContent::DelItem>()
      .Method<&UIWarpContent::getLocalPositionByIndex>()
      .Method<&UIWarpContent::ResetPos>()
      .Method<&UIWarpContent::Refresh>()
      .Method<&UIWarpContent::AimAtFirstPos>()
      .Method<&UIWarpContent::AimAtEndPos>()
      .Method<&UIWarpContent::AimAtLastPos>()
      .Method<&UIWarpContent::AimAtCenterPos>()
      .Method<&UIWarpContent::SetItemInView>();
}

}  // namespace pelm
