/*
 * Turns a press, a submit or a script's call into one event, and drops calls that arrive while its
 * handlers run.
 */
#include "engine/ui/controls/button.h"

#include <utility>

namespace engine {

void Button::Click() {
  if (!IsUsable() || std::exchange(is_clicking_, true)) return;
  on_click.Raise();
  is_clicking_ = false;
}

void Button::Describe(TypeOf<Button>& type) {
  type.ForScripts("Engine.UI").Base<Control>().Field("onClick", &Button::on_click).Method<&Button::Click>();
}

}  // namespace engine
