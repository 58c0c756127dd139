#include "script/panels/auto_adjust_all_screen.h"

#include "engine/type/type_of.h"

namespace pelm {

void Describe(engine::TypeOf<AllScreenAlignment>& type) {
  type.Constant("NONE", AllScreenAlignment::NONE)
      .Constant("LEFT", AllScreenAlignment::LEFT)
      .Constant("RIGHT", AllScreenAlignment::RIGHT)
      .Constant("LEFT_AND_RIGHT", AllScreenAlignment::LEFT_AND_RIGHT);
}

void AutoAdjustAllScreen::Describe(engine::TypeOf<AutoAdjustAllScreen>& type) {
  type.Field<&AutoAdjustAllScreen::Align>();
}

}  // namespace pelm
