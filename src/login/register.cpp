#include "login/register.h"

#include "engine/type/type_of.h"
#include "login/ui_login_queue_panel_update.h"

namespace pelm {

void RegisterLogin() {
  engine::Type::Register<UI_LoginQueue_Panel_Update>();  // for templates
}

}  // namespace pelm
