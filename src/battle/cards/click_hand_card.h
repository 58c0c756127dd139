#pragma once

#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"
#include "engine/type/callable.h"

namespace pelm {

/// A card in the player's hand that tells of clicks and of a finger over it. What lies below it is clicked too.
class ClickHandCard : public engine::Behaviour,
                      public engine::PointerClickHandler,
                      public engine::PointerDownHandler,
                      public engine::PointerUpHandler,
                      public engine::PointerEnterHandler,
                      public engine::PointerExitHandler {
 public:
  engine::Callable OnPointerClickFun, OnPointerEnterFun, OnPointerExitFun;  // each gets its two numbers
  int OnPointerClickParam1 = 0, OnPointerClickParam2 = 0;
  int OnPointerEnterParam1 = 0, OnPointerEnterParam2 = 0;
  int OnPointerExitParam1 = 0, OnPointerExitParam2 = 0;
  engine::Ref<engine::SceneObject> receivingObject;  // shines while the finger is over the card

  void OnEnable() override;
  void OnPointerClick(engine::PointerEvent& event) override;
  void OnPointerDown(engine::PointerEvent& /*event*/) override {}  // a button that it lies on isn't pressed
  void OnPointerUp(engine::PointerEvent& /*event*/) override {}
  void OnPointerEnter(engine::PointerEvent& event) override;
  void OnPointerExit(engine::PointerEvent& event) override;

  static void Describe(engine::TypeOf<ClickHandCard>& type);
};

}  // namespace pelm
