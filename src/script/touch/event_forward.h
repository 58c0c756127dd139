#pragma once

#include "engine/event/component_event.h"
#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"

namespace pelm {

/// Passes clicks on its object to another one, unless somebody has just clicked.
class EventForward : public engine::Behaviour, public engine::PointerClickHandler {
 public:
  engine::Ref<engine::SceneObject> Target;
  engine::ComponentEvent<> SuccessAction;  // the target had something to click on

  void OnPointerClick(engine::PointerEvent& event) override;

  static void Describe(engine::TypeOf<EventForward>& type);
};

}  // namespace pelm
