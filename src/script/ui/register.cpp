#include "script/ui/register.h"

#include "engine/type/type_of.h"
#include "script/behaviour/ui_button_helper.h"
#include "script/ui/layers.h"
#include "script/ui/panel_commands.h"
#include "script/ui/panel_manager.h"
#include "script/ui/ui_message_box_update.h"
#include "script/ui/ui_tools.h"
#include "ui/layout/auto_adjust_all_screen.h"

namespace pelm {

void RegisterPanels() {
  NameLayers();
  engine::Type::Register<PanelManager, UITools, UIButtonHelper, AutoAdjustAllScreen, UI_MessageBox_Update>();
  AddPanelCommands();
}

}  // namespace pelm
