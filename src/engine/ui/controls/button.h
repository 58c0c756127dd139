#pragma once

#include "engine/event/component_event.h"
#include "engine/ui/controls/control.h"

namespace engine {

class Button : public Control, public PointerClickHandler, public SubmitHandler {
 public:
  ComponentEvent<> on_click;

  void OnPointerClick(PointerEvent& /*event*/) override { Click(); }
  void OnSubmit() override { Click(); }
  void Click();  // as if the player did

  static void Describe(TypeOf<Button>& type);

 private:
  bool is_clicking_ = false;  // what a click leads to is no other click
};

}  // namespace engine
