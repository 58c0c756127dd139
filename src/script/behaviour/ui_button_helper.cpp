/*
 * Registers both sprites, the usual and the grey one, as fields of the type.
 */
#include "script/behaviour/ui_button_helper.h"

#include "engine/type/type_of.h"

namespace pelm {

void UIButtonHelper::Describe(engine::TypeOf<UIButtonHelper>& type) {
  type.Field<&UIButtonHelper::normal>().Field<&UIButtonHelper::gray>();
}

}  // namespace pelm
