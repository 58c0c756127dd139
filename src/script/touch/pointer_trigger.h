#pragma once

#include "engine/event/component_event.h"
#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"

namespace pelm {

/// Makes an object something to click on, without the looks of a button.
class PointerTrigger : public engine::Behaviour, public engine::PointerClickHandler {
 public:
  engine::ComponentEvent<> OnClick;
  void OnPointerClick(engine::PointerEvent& /*event*/) override { OnClick.Raise(); }

  static void Describe(engine::TypeOf<PointerTrigger>& type);
};

}  // namespace pelm
