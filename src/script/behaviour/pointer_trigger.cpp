#include "script/behaviour/pointer_trigger.h"

#include "engine/type/type_of.h"

namespace pelm {

void PointerTrigger::Describe(engine::TypeOf<PointerTrigger>& type) {
  type.Field("OnClick", &PointerTrigger::OnClick).Method("OnPointerClick", &PointerTrigger::OnPointerClick);
}

}  // namespace pelm
