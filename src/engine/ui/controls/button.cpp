#include "engine/ui/controls/button.h"

namespace engine {

void Button::Click() {
  if (IsUsable()) on_click.Raise();
}

void Button::Describe(TypeOf<Button>& type) {
  type.ForScripts("Engine.UI").Base<Control>().Field("onClick", &Button::on_click).Method<&Button::Click>();
}

}  // namespace engine
