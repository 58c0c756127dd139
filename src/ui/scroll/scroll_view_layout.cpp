/*
 * Brings scrolling content to rest with an item on the anchor, and bends a row of items around
 * one. In ScrollViewLayout the drag handlers set is_dragging_ and may_snap_, and LateUpdate pulls
 * the content to the nearest item once it is slow enough. After arrival may_snap_ stays off until
 * a drag has ended. Scripts can also jump to an item or add new ones, after which Reposition
 * restores the last target. BottomScrollViewLayout works apart from this and sets scale, height
 * and depth in each Update.
 */
#include "ui/scroll/scroll_view_layout.h"

#include "engine/ui/controls/scroll_view.h"

namespace pelm {

using engine::SceneObject;
using engine::Vector3;

/// Below this speed, in units of the world a frame, an item snaps; and below that one a second it has arrived.
static constexpr float kSnappingSpeed = 0.5f, kArrived = 0.5f;
// New items have their final positions only after a layout pass, so Reposition waits this long
// before it measures them.
static constexpr float kUntilLaidOut = 0.05f;  // seconds

SceneObject* ScrollViewLayout::Content() const {
  return scroll && scroll->content ? &scroll->content->object() : nullptr;
}

// ---- Snapping

void ScrollViewLayout::OnStart() {
  // Set without a drag, so the content also settles on an item when it first appears.
  may_snap_ = true;
  if (!Content()) return;
  last_position_ = Content()->Position();
  scroll->SetPosition(engine::kVertical, 1);
}

void ScrollViewLayout::OnBeginDrag(engine::PointerEvent& /*event*/) {
  is_dragging_ = true;
  may_snap_ = false;
  if (CanLerp && scroll) scroll->inertia = true;  // it glides again, though an item hadn't arrived yet
  startDragFunc();
}

void ScrollViewLayout::OnEndDrag(engine::PointerEvent& /*event*/) { LetGo(); }

void ScrollViewLayout::LetGo() {
  is_dragging_ = false;
  may_snap_ = true;
}

void ScrollViewLayout::OnPointerLost(engine::PointerEvent& /*event*/) {
  // Without this test, a pointer lost after a finished drag would switch snapping on again and
  // report another arrival.
  if (is_dragging_) LetGo();
}

void ScrollViewLayout::LateUpdate() {
  if (!CanLerp || !Content() || !anchorObject) return;
  const Vector3 position = Content()->Position();
  // Measured before the return below, so that last_position_ keeps up during a drag. Otherwise the
  // first frame after it would take the whole drag for speed.
  const float speed = glm::distance(position, std::exchange(last_position_, position));
  if (is_dragging_ || !may_snap_) return;
  const NearestChild nearest = FindNearestChild(*Content(), anchorObject->Position());
  anchorIndex = nearest.index;
  // The order matters: while the content is still fast it isn't pulled at all. Only a pull that
  // reports arrival gets past this line, so refresh_ is called once for each time it settles.
  if (speed >= kSnappingSpeed || !PullContent(*scroll, nearest.way, lerpType, 2, kArrived)) return;
  may_snap_ = false;
  refresh_();
}

int ScrollViewLayout::getClosestIndex() const {
  return Content() && anchorObject ? FindNearestChild(*Content(), anchorObject->Position()).index : -1;
}

void ScrollViewLayout::LerpToIndex(int index) {
  // Kept even if the index can't be reached yet, as Reposition tries it again when items have been
  // added.
  target_index_ = index;
  SceneObject* content = Content();
  if (!content || !anchorObject || index < 0 || index >= content->ChildCount()) return;
  // The content moves by what the item lacks: with the anchor at x 5, the item at 2 and the
  // content at 0, the content goes to 3.
  const Vector3 way = anchorObject->Position() - content->Child(index).Position();
  const Vector3 from = content->Position();
  content->SetPosition({from.x + way.x, from.y + (lerpType == LerpType::Horizontal ? 0 : way.y), 0});
}

// ---- Items

void ScrollViewLayout::AddItem(const ItemTemplate& original, const engine::Callable& fill, bool is_first) {
  if (!original || !LayoutParent) throw engine::NoObject(object().Path() + " has no template or parent for an item");
  SceneObject& item = original.CopyTo(*LayoutParent);
  // Moved before fill is called, so the function finds the item in its final order.
  if (is_first) item.SetSiblingIndex(0);
  fill(item);
}

void ScrollViewLayout::Create(const engine::Callable& fill) { AddItem(itemPrefab, fill, false); }

void ScrollViewLayout::CreateWithGameobject(SceneObject& original, const engine::Callable& fill) {
  AddItem(engine::Ref(original), fill, true);
  if (IsActive()) StartRoutine(Reposition());
}

engine::Routine ScrollViewLayout::Reposition() {
  co_await engine::Seconds(kUntilLaidOut);
  // This comes first because LerpToIndex then corrects the position. In a horizontal layout it
  // leaves y alone, so the height set here stays.
  if (scroll) scroll->SetPosition(engine::kVertical, 1);
  LerpToIndex(target_index_);
}

engine::Callable ScrollViewLayout::RepositionForScripts() {
  return [self = engine::Ref(this)] {
    // The script may keep the function longer than this object lives or is active, so both are
    // tested at the time of the call.
    if (self && self->IsActive()) self->StartRoutine(self->Reposition());
  };
}

// ---- A bent row

void BottomScrollViewLayout::OnStart() {
  if (!scrollRect || !scrollRect->content) return;
  // Depths are kept by index and read once, so items added later are beyond the end of depths_ and
  // Update leaves them as they are.
  for (const SceneObject* item : scrollRect->content->object().Children()) depths_.push_back(item->Position().z);
}

void BottomScrollViewLayout::Update() {
  if (!scrollRect || !scrollRect->content || !anchorObject) return;
  const SceneObject& content = scrollRect->content->object();
  const Vector3 anchor = anchorObject->Position();
  for (size_t i = 0; i < depths_.size() && static_cast<int>(i) < content.ChildCount(); ++i) {
    SceneObject& item = content.Child(static_cast<int>(i));
    const Vector3 way = item.Position() - anchor;
    // Height is left out, since it is set from this distance below and would otherwise feed back
    // into the next frame.
    const float distance = std::hypot(way.x, way.z);
    // At a distance of 1 an item has a scale of 0.75 and stands 0.1 below the anchor; at 2 it has
    // 0.5 and stands 0.2 below.
    item.SetLocalScale(Vector3(engine::Lerp(1.0f, 0.5f, distance * 0.5f)));
    item.SetPosition({item.Position().x, anchor.y - 0.1f * distance, depths_[i]});
  }
}

void ScrollViewLayout::Describe(engine::TypeOf<ScrollViewLayout>& type) {
  // Scripts find RepositionForScripts under the name Reposition, and so get a function to call
  // instead of a routine.
  type.ForScripts()
      .Field<&ScrollViewLayout::itemPrefab>()
      .Field<&ScrollViewLayout::LayoutParent>()
      .Field<&ScrollViewLayout::scroll>()
      .Field<&ScrollViewLayout::anchorObject>()
      .Field<&ScrollViewLayout::CanLerp>()
      .Field<&ScrollViewLayout::lerpType>()
      .Field<&ScrollViewLayout::anchorIndex>()
      .Field<&ScrollViewLayout::currentSelectIndex>()
      .Field<&ScrollViewLayout::startDragFunc>()
      .Field<&ScrollViewLayout::onDraggingFunc>()
      .Method<&ScrollViewLayout::SetRefreshFunc>()
      .Method<&ScrollViewLayout::LerpToIndex>()
      .Method<&ScrollViewLayout::getClosestIndex>()
      .Method<&ScrollViewLayout::Create>()
      .Method<&ScrollViewLayout::CreateWithGameobject>()
      .Method("Reposition", &ScrollViewLayout::RepositionForScripts)
      .Method<&ScrollViewLayout::OnBeginDrag>()
      .Method<&ScrollViewLayout::OnDrag>()
      .Method<&ScrollViewLayout::OnEndDrag>();
}

void BottomScrollViewLayout::Describe(engine::TypeOf<BottomScrollViewLayout>& type) {
  type.Field<&BottomScrollViewLayout::scrollRect>().Field<&BottomScrollViewLayout::anchorObject>();
}

}  // namespace pelm
