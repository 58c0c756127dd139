#pragma once

#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"

namespace pelm {

/// A layer that sees clicks and lets them through: to everything below it, down to the first that catches the finger.
class EventPass : public engine::Behaviour, public engine::PointerClickHandler {
 public:
  void OnPointerClick(engine::PointerEvent& event) override;
};

}  // namespace pelm
