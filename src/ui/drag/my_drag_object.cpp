/*
 * Moves an object with the finger and calls the functions that scripts have set. OnBeginDrag notes
 * the place, OnDrag moves the object and currPos, and OnEndDrag makes the calls and puts the
 * object back. DestroyFunc and MouseUpFunc share isTrigger, so the first of their events shuts out
 * the other.
 */
#include "ui/drag/my_drag_object.h"

#include "engine/object/scene_object.h"
#include "script/ui/ui_manager.h"

namespace pelm {

using engine::Vector3;

static constexpr float kHeight = 60;  // within its parent, while it is dragged

void MyDragObject::OnBeginDrag(engine::PointerEvent& /*event*/) {
  // Taken before the call, so a script that moves the object there doesn't change where it goes
  // back to.
  start_ = object().LocalPosition();
  is_dragged_ = true;
  StartDragFunc(StartFuncParam1);
}

void MyDragObject::OnDrag(engine::PointerEvent& event) {
  // 30 pixels at a scale of 1.5 are 20 units; a scale of 0 or less counts as 1.
  const auto units = [](float pixels, float scale) { return pixels / (scale > 0 ? scale : 1); };
  Vector3 place = object().LocalPosition();
  if (DragUpFunc) {
    place.x += units(event.delta.x, UIManager::ScreenWidthScale());
    place.y += units(event.delta.y, UIManager::ScreenHeightScale());
  }
  if (DistanceFunc) place.y += 1;
  // With DragUpFunc alone and the object already at kHeight, a move of 4 units up gives currPos.y
  // 64 while the object stays at 60.
  if (DragUpFunc || DistanceFunc) currPos = place;
  object().SetLocalPosition({place.x, kHeight, place.z});
}

void MyDragObject::OnEndDrag(engine::PointerEvent& /*event*/) {
  is_dragged_ = false;
  if (DestroyFunc && !isTrigger) {
    DestroyFunc(DestroyFuncParam1, DestroyFuncParam2);
    isTrigger = true;
  }
  if (DragUpFunc) {
    DragUpFunc(currPos);
    // Asked again, as the call may have cleared the function to leave the object there.
    if (DragUpFunc) object().SetLocalPosition(start_);
  }
  if (DistanceFunc) {
    DistanceFunc(currPos, DistanceFuncParam1, DistanceFuncParam2);
    if (DistanceFunc) object().SetLocalPosition(start_);
  }
}

void MyDragObject::OnPointerLost(engine::PointerEvent& /*event*/) {
  // Does nothing after OnEndDrag, which has cleared the flag.
  if (std::exchange(is_dragged_, false) && (DragUpFunc || DistanceFunc)) object().SetLocalPosition(start_);
}

void MyDragObject::OnPointerUp(engine::PointerEvent& /*event*/) {
  if (!MouseUpFunc || isTrigger) return;
  MouseUpFunc(MouseUpParam);
  isTrigger = true;
}

void MyDragObject::Describe(engine::TypeOf<MyDragObject>& type) {
  type.ForScripts("uTools")
      .Field<&MyDragObject::currPos>()
      .Field<&MyDragObject::DropGoBackTime>()
      .Field<&MyDragObject::StartDragFunc>()
      .Field<&MyDragObject::StartFuncParam1>()
      .Field<&MyDragObject::DestroyFunc>()
      .Field<&MyDragObject::DestroyFuncParam1>()
      .Field<&MyDragObject::DestroyFuncParam2>()
      .Field<&MyDragObject::DistanceFunc>()
      .Field<&MyDragObject::DistanceFuncParam1>()
      .Field<&MyDragObject::DistanceFuncParam2>()
      .Field<&MyDragObject::MouseUpFunc>()
      .Field<&MyDragObject::MouseUpParam>()
      .Field<&MyDragObject::isTrigger>()
      .Field<&MyDragObject::DragUpFunc>()
      .Method<&MyDragObject::OnBeginDrag>()
      .Method<&MyDragObject::OnDrag>()
      .Method<&MyDragObject::OnEndDrag>()
      .Method<&MyDragObject::OnPointerUp>()
      .Method<&MyDragObject::OnEnable>();
}

}  // namespace pelm
