#pragma once

#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "engine/type/value.h"

namespace pelm {

/// A thing that a finger drags to the left and to the right, at a fixed height. Which functions are set decides how it
/// moves, and what scripts hear; each gets the values that stand beside it.
class MyDragObject : public engine::Behaviour,
                     public engine::BeginDragHandler,
                     public engine::DragHandler,
                     public engine::EndDragHandler,
                     public engine::PointerUpHandler,
                     public engine::PointerLostHandler {
 public:
  engine::Callable StartDragFunc;  // a drag begins
  engine::Value StartFuncParam1;

  // With one of these it goes back at the end, unless that call has taken the function away. They get currPos first.
  engine::Callable DragUpFunc;    // the object follows the finger
  engine::Callable DistanceFunc;  // the object goes up by 1 with each move of the finger
  engine::Value DistanceFuncParam1, DistanceFuncParam2;
  engine::Vector3 currPos{0, 0, 0};  // within its parent, before it was brought to its height

  // Only one of these is called, once, until the object is enabled again.
  engine::Callable DestroyFunc;  // the drag ends
  engine::Value DestroyFuncParam1, DestroyFuncParam2;
  engine::Callable MouseUpFunc;  // the finger is lifted
  engine::Value MouseUpParam;
  bool isTrigger = false;  // one was

  float DropGoBackTime = 0.5f;  // for scripts

  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnPointerLost(engine::PointerEvent& event) override;  // it goes back, and no function is called
  void OnEnable() override { isTrigger = false; }

  static void Describe(engine::TypeOf<MyDragObject>& type);

 private:
  bool is_dragged_ = false;
  engine::Vector3 start_{0, 0, 0};
};

}  // namespace pelm
