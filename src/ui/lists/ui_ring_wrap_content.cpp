/*
 * Places items on a circle and turns the content that holds them. Dragging sets target_angle_,
 * LateUpdate lets angle_ follow it, and UpdateItemPostion applies the new angle and lays out the
 * entries around the first one in view. count_ is the number of entries that the arcs are measured
 * for, while there_ is how many may have items, so that ClearItems and RemoveItem can take items
 * away without changing the arcs. KeepInView compares the arc of the content with that of the view
 * and corrects the target when an end comes into view.
 */
#include "ui/lists/ui_ring_wrap_content.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/ui/area.h"

namespace pelm {

using engine::kDegrees;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

static constexpr float kAlmostThere = 0.1f;  // degrees, and degrees a second

UIRingWrapContent::UIRingWrapContent() {
  items_.lend = [this](int index) -> SceneObject* {
    if (!m_ItemPrefab || !m_Content) return nullptr;
    // An item given up earlier is used again if held_ has one for this index; otherwise the
    // template is copied. The name is set either way, as it contains the index.
    SceneObject* item = held_.Take(index);
    if (!item) item = &m_ItemPrefab.CopyTo(m_Content->object());
    item->name = m_ItemPrefab->name + std::to_string(index);
    item->SetActive(true);
    return item;
  };
  items_.take_back = [this](SceneObject& item, int index) { held_.GiveUp(item, index); };
  items_.place = [this](SceneObject& item, int index) {
    item.SetLocalPosition(PlaceOf(index));
    item.SetRotation(engine::kNoRotation);
  };
  items_.fill = [this](SceneObject& item, int index) {
    if (onInitializeItem) onInitializeItem(item, index);
    onInitializeItemLua(onInitializeItemLuaSelf, item, index);
  };
}

// ---- Items

void UIRingWrapContent::InitItem(int count) {
  count_ = std::max(count, 0);
  ReCreateAll();
}

void UIRingWrapContent::ReCreateAll() {
  ClearItems();
  angle_ = target_angle_ = velocity_ = 0;
  // there_ is still 0 here, so the layout in this call lends nothing.
  UpdateItemPostion();  // turns back before there are items, so that they stand upright
  MeasureArcs();
  there_ = count_;
  LayOut(0);
}

void UIRingWrapContent::ClearItems() {
  // count_ stays, so ReCreateAll can bring all entries back.
  there_ = 0;
  items_.Clear();
}

void UIRingWrapContent::AddItem() {
  ++count_;
  ++there_;
  MeasureArcs();
  LayOut(FirstIndex());
}

void UIRingWrapContent::RemoveItem(int index) {
  if (index < 0 || index >= there_) return;
  --there_;
  items_.Erase(index, 1);
  // Entries behind the erased one move up: without 2, the item of 3 belongs to 2 but still shows
  // what was filled in for 3. Nothing is laid out here, so this shows at the next layout.
  items_.FillLater(index);
}

void UIRingWrapContent::DelItem(int index) {
  // Checked against count_, while RemoveItem checks against there_. For an entry whose item was
  // already taken away, only the count and the arcs change.
  if (index < 0 || index >= count_) return;
  RemoveItem(index);
  --count_;
  MeasureArcs();
  LayOut(0);
}

void UIRingWrapContent::UpdateItemData(int number, engine::Callable fill) {
  // Numbers count from 1 here, but the function gets the index from 0. An entry that isn't in view
  // is skipped, and onInitializeItem isn't called.
  SceneObject* item = items_.At(number - 1);
  if (item) (fill ? fill : onInitializeItemLua)(onInitializeItemLuaSelf, *item, number - 1);
}

void UIRingWrapContent::OnDestroy() {
  // Clear hands the items in view to held_, so they have to go there before it lets go of all.
  items_.Clear();
  held_.LetGoOfAll();
}

// ---- The layout

void UIRingWrapContent::MeasureArcs() {
  if (m_ViewItemNum < 1) return;
  const auto arc = [this](int items) {
    // The gap behind the last item doesn't count. With a start of 90, a Step() of 30 and a gap of
    // 5, four items reach from 90 to 205.
    return AngleBounds(m_StartAngle, m_StartAngle + static_cast<float>(items) * Step() - m_ItemOffsetAngle);
  };
  view_arc_ = arc(m_ViewItemNum);
  content_arc_ = arc(count_);
}

int UIRingWrapContent::FirstIndex() const {
  // At an angle of -65 with steps of 30, two entries have passed and the index is 2. The limit
  // keeps a tiny step from giving a number that doesn't fit into an int.
  return Step() == 0 ? 0 : static_cast<int>(std::min(std::abs(angle_ / Step()), 1e9f));
}

Vector3 UIRingWrapContent::PlaceOf(int index) const {
  // With a radius of 100, a start of 90, steps of 30 and no offset, entry 0 is at (0, 100). Entry
  // 1 is at 120 degrees for clockwise, about (-50, 87), and at 60 degrees otherwise, about (50,
  // 87).
  const float turned = static_cast<float>(index) * Step() + m_StartOffsetAngle;
  const float angle = m_StartAngle + (direction_ == RingDirection::clockwise ? turned : -turned);
  return {m_Radius * std::cos(angle / kDegrees), m_Radius * std::sin(angle / kDegrees), 0};
}

/// One more than there is room for, so that a turn to either side finds its neighbour.
void UIRingWrapContent::LayOut(int first) {
  // With first at 3 and 5 in view, entries 2 to 7 get items, or fewer if there_ is below 8. The
  // sum has 64 bits because first can be as large as a billion.
  const int64_t end = m_ViewItemNum < 1 ? 0 : int64_t{first} + m_ViewItemNum;
  items_.ShowRange(std::max(first - 1, 0), static_cast<int>(std::min<int64_t>(end, there_)));
}

void UIRingWrapContent::UpdateItemPostion() {
  if (angle_ == applied_angle_ || !m_Content) return;
  // Noted before the layout: a script that fills an item may call this method, which then returns
  // at once instead of laying out again.
  applied_angle_ = angle_;
  LayOut(FirstIndex());  // before the content turns, so that items lean a little as they go
  m_Content->object().SetEuler({0, 0, angle_});
}

void UIRingWrapContent::SetDirtyCaching() {
  MeasureArcs();
  UpdateItemPostion();
}

// ---- Turning

/// Of a finger, seen from the middle: 0 above it and 180 below, on both sides.
std::optional<float> UIRingWrapContent::AngleUnder(Vector2 pixel, const engine::Camera* camera) const {
  const engine::Area& area = m_Viewport ? *m_Viewport : engine::Area::On(object());
  const std::optional<Vector2> point = area.LocalPoint(pixel, camera);
  if (!point) return {};
  // x comes before y, so the angle is measured from straight up: (0, 10) gives 0, both (10, 0) and
  // (-10, 0) give 90, and (0, -10) gives 180.
  return std::abs(std::atan2(point->x, point->y)) * kDegrees;
}

void UIRingWrapContent::OnBeginDrag(engine::PointerEvent& event) {
  const std::optional<float> finger = AngleUnder(event.position, event.camera.Get());
  if (!m_Content || !finger) return;
  is_dragging_ = true;
  finger_at_start_ = *finger;
  angle_at_start_ = angle_;
}

void UIRingWrapContent::OnDrag(engine::PointerEvent& event) {
  const std::optional<float> finger = AngleUnder(event.position, event.camera.Get());
  const std::optional<float> before = AngleUnder(event.position - event.delta, event.camera.Get());
  if (!m_Content || !finger || !before) return;
  // Measured from where the drag began rather than added up step by step: a finger that went from
  // 80 to 95 turns the ring 15 degrees from its angle at the start.
  target_angle_ = angle_at_start_ + *finger - finger_at_start_;
  velocity_ = *before - *finger;
  UpdateItemPostion();
}

void UIRingWrapContent::OnEndDrag(engine::PointerEvent& /*event*/) { is_dragging_ = false; }

/// Turns back if the first or the last item has left its end of the view.
void UIRingWrapContent::KeepInView() {
  // MeasureArcs sets both arcs together, so view_arc_ is there as well.
  if (!content_arc_) return;
  if (std::abs(content_arc_->Min() - angle_ - m_StartAngle) > 0.01f) content_arc_->SetMin(m_StartAngle + angle_);
  // A loop has no ends to return to, and during a drag the finger decides.
  if (show_type_ == RingShowType::Loop || is_dragging_ || direction_ == RingDirection::contraclockwise) return;
  if (content_arc_->Min() > view_arc_->Min()) {
    target_angle_ = view_arc_->Min() - m_StartAngle;
  } else if (content_arc_->Max() < view_arc_->Max() - m_EndOffsetAngle) {
    // Puts the end of the content at the end of the view, less the offset. With a view from 0 to
    // 120, a content of 200 and no offset, that is -80. A content of 60 would give 60, which the
    // next line limits to 0.
    const float at_end = view_arc_->Max() - 2 * content_arc_->Extents() - m_StartAngle - m_EndOffsetAngle;
    target_angle_ = std::min(at_end, 0.0f);  // too few items stay at the start
  }
}

void UIRingWrapContent::LateUpdate() {
  if (!m_Content) return;
  KeepInView();
  // The speed counts too, so a ring that passes its target quickly isn't stopped there.
  if (std::max(std::abs(velocity_), std::abs(target_angle_ - angle_)) > kAlmostThere) {
    // Unscaled time lets the ring turn on while the game is slowed or paused.
    const float seconds = engine::The<engine::Clock>().UnscaledFrameTime();
    angle_ = engine::SmoothDampAngle(angle_, target_angle_, velocity_, m_Elasticity, seconds);
  } else {
    // Taking the exact target ends the small changes, so UpdateItemPostion has nothing to do once
    // the ring rests.
    angle_ = target_angle_;
  }
  UpdateItemPostion();
}

// ---- For templates and scripts

/// Templates and scripts know a setting by different names.
template <auto setting>
static void DescribeSetting(engine::TypeOf<UIRingWrapContent>& type, const std::string& name_for_scripts) {
  // Both names reach the same member. Setting it only stores the value; the arcs take it up at the
  // next MeasureArcs.
  type.Field<setting>().Computed(
      name_for_scripts, [](const UIRingWrapContent& self) { return self.*setting; },
      [](UIRingWrapContent& self, auto value) { self.*setting = value; });
}

void UIRingWrapContent::Describe(engine::TypeOf<UIRingWrapContent>& type) {
  using List = UIRingWrapContent;
  type.ForScripts()
      .Field<&List::onInitializeItemLua>()
      .Field<&List::onInitializeItemLuaSelf>()
      .Field<&List::m_Content>()
      .Field<&List::m_ItemPrefab>()
      .Field<&List::m_Inertia>()
      .Field<&List::m_Elasticity>()
      .Field<&List::m_Viewport>()
      .Method<&List::SetDirection>()
      .Method<&List::SetShowType>()
      .Method<&List::UpdateItemData>()
      .Method<&List::InitItem>()
      .Method<&List::ReCreateAll>()
      .Method<&List::AddItem>()
      .Method<&List::DelItem>()
      .Method<&List::ClearItems>()
      .Method<&List::RemoveItem>()
      .Method<&List::UpdateItemPostion>();
  DescribeSetting<&List::m_Radius>(type, "Radius");
  DescribeSetting<&List::m_ItemRadius>(type, "ItemRadius");
  DescribeSetting<&List::m_StartAngle>(type, "StartAngle");
  DescribeSetting<&List::m_StartOffsetAngle>(type, "StartOffsetAngle");
  DescribeSetting<&List::m_EndOffsetAngle>(type, "EndOffsetAngle");
  DescribeSetting<&List::m_OneItemAngle>(type, "OneItemAngle");
  DescribeSetting<&List::m_ItemOffsetAngle>(type, "ItemOffsetAngle");
  DescribeSetting<&List::m_ViewItemNum>(type, "ViewItemNum");
}

}  // namespace pelm
