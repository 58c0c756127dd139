/*
 * Passes the drags of a scroll view on to callbacks, so that others can react to the finger
 * without deriving from the view. Each handler lets the base class act first where it overrides
 * one of its drag methods, then Tell calls the plain callback and the one with the event.
 */
#include "ui/scroll/re_scroll_rect.h"

#include "engine/type/type_of.h"

namespace pelm {

using engine::Callable;
using engine::PointerEvent;

static void Tell(const Callable& plain, const Callable& with_event, const PointerEvent& event) {
  plain();
  if (with_event) with_event(event);
}

void ReScrollRect::OnBeginDrag(PointerEvent& event) {
  ScrollView::OnBeginDrag(event);
  Tell(OnPointerDown, OnPointerDownWithParam, event);
}

void ReScrollRect::OnDrag(PointerEvent& event) {
  ScrollView::OnDrag(event);
  // Events of a pointer that the view doesn't follow aren't passed on.
  if (Follows(event)) Tell(OnPointerDrag, OnPointerDragWithParam, event);
}

void ReScrollRect::OnEndDrag(PointerEvent& event) {
  // Asked before the base class ends the drag, since the answer may be different afterwards.
  const bool has_held = Follows(event);
  ScrollView::OnEndDrag(event);
  if (has_held) Tell(OnPointerUp, OnPointerUpWithParam, event);
}

void ReScrollRect::OnPointerExit(PointerEvent& event) { Tell(OnExit, OnExitWithParam, event); }

void ReScrollRect::Describe(engine::TypeOf<ReScrollRect>& type) {
  type.ForScripts()
      .Base<ScrollView>()
      .Field<&ReScrollRect::OnPointerDown>()
      .Field<&ReScrollRect::OnPointerDownWithParam>()
      .Field<&ReScrollRect::OnPointerDrag>()
      .Field<&ReScrollRect::OnPointerDragWithParam>()
      .Field<&ReScrollRect::OnPointerUp>()
      .Field<&ReScrollRect::OnPointerUpWithParam>()
      .Field<&ReScrollRect::OnExit>()
      .Field<&ReScrollRect::OnExitWithParam>()
      .Method<&ReScrollRect::OnPointerExit>();
}

}  // namespace pelm
