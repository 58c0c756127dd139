#include "launch/register.h"

#include "engine/type/type_of.h"
#include "script/ui/ui_waiting_panel_manager.h"

namespace pelm {

void RegisterLaunch() { engine::Type::Register<FloatType, UI_Waiting_Panel_Manager>(); }

}  // namespace pelm
