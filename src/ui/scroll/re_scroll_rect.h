#pragma once

#include "engine/type/callable.h"
#include "engine/ui/controls/scroll_view.h"

namespace pelm {

/// A scroll view that tells others about the finger. Each is called after the view has done its own part; those
/// "WithParam" get the event, and come second.
class ReScrollRect : public engine::ScrollView, public engine::PointerExitHandler {
 public:
  engine::Callable OnPointerDown, OnPointerDownWithParam;  // a drag begins
  engine::Callable OnPointerDrag, OnPointerDragWithParam;
  engine::Callable OnPointerUp, OnPointerUpWithParam;  // the drag ends
  engine::Callable OnExit, OnExitWithParam;            // the finger leaves the view, dragging or not

  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;
  void OnPointerExit(engine::PointerEvent& event) override;

  static void Describe(engine::TypeOf<ReScrollRect>& type);
};

}  // namespace pelm
