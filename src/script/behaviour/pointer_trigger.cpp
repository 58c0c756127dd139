/*
 * Makes the OnClick field and the OnPointerClick method known to scripts, the method wrapped in
 * WithAnyEvent.
 */
#include "script/behaviour/pointer_trigger.h"

#include "engine/type/type_of.h"
#include "script/behaviour/any_event.h"

namespace pelm {

void PointerTrigger::Describe(engine::TypeOf<PointerTrigger>& type) {
  type.ForScripts().Field<&PointerTrigger::OnClick>().Method(
      "OnPointerClick", WithAnyEvent<&PointerTrigger::OnPointerClick, PointerTrigger>);
}

}  // namespace pelm
