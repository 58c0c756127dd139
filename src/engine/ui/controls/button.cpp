#include "engine/ui/controls/button.h"

namespace engine {

void Button::Click() {
  if (IsUsable()) on_click.Raise();
}

void Button::Describe(TypeOf<Button>& type) {
  type.Base<Control>().Field("onClick", &Button::on_click).Method("Click", &Button::Click);
}

}  // namespace engine
