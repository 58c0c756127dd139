/*
 * Gives scripts the OnClick event and also OnPointerClick, the call that raises it.
 */
#include "script/touch/pointer_trigger.h"

#include "engine/type/type_of.h"

namespace pelm {

void PointerTrigger::Describe(engine::TypeOf<PointerTrigger>& type) {
  type.ForScripts().Field<&PointerTrigger::OnClick>().Method<&PointerTrigger::OnPointerClick>();
}

}  // namespace pelm
