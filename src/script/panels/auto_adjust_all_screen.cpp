/*
 * Describes Align, the setting that MiddleOfScreen::Keep reads from this component.
 */
#include "script/panels/auto_adjust_all_screen.h"

#include "engine/type/type_of.h"

namespace pelm {

void AutoAdjustAllScreen::Describe(engine::TypeOf<AutoAdjustAllScreen>& type) {
  type.Field<&AutoAdjustAllScreen::Align>();
}

}  // namespace pelm
