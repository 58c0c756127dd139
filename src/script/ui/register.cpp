/*
 * Makes the interface's classes known to the type system, names two layers and adds the panel
 * commands.
 */
#include "script/ui/register.h"

#include "engine/scene/layers.h"
#include "engine/type/type_of.h"
#include "script/behaviour/ui_button_helper.h"
#include "script/timers/clock.h"
#include "script/timers/count_down_timer.h"
#include "script/timers/float_delay_ctrl.h"
#include "script/timers/ui_timer.h"
#include "script/transitions/screen_switch_base.h"
#include "script/transitions/ui_fade_in_out_manager.h"
#include "script/transitions/ui_fade_in_out_update.h"
#include "script/transitions/ui_mask_screen_switch_update.h"
#include "script/ui/auto_adjust_all_screen.h"
#include "script/ui/layers.h"
#include "script/ui/panel_commands.h"
#include "script/ui/panel_manager.h"
#include "script/ui/ui_message_box_update.h"
#include "script/ui/ui_message_info_update.h"
#include "script/ui/ui_test_full_panel.h"
#include "script/ui/ui_tools.h"
#include "script/ui/ui_waiting_panel_manager.h"
#include "script/widgets/ui_item_container.h"
#include "script/widgets/ui_joystick_ctrl.h"
#include "script/widgets/ui_scroller_ctrl.h"
#include "script/widgets/ui_world_text_update.h"

namespace pelm {

void RegisterPanels() {
  // NameLayers leaves this layer out, so it gets its name here; the bubble layer gets the same
  // name in both places.
  engine::The<engine::Layers>().Name(kSecondUILayer, "UI2");
  engine::The<engine::Layers>().Name(kBubbleLayer, "Bubble3DUI");
  // Type::Find looks classes up by name, and UITools::GetComponentByFindChild returns null for a
  // name that it doesn't find. A class that scripts ask for in that way therefore has to be
  // registered before they do so.
  engine::Type::Register<PanelManager, UITools, UIButtonHelper, AutoAdjustAllScreen, UI_MessageBox_Update,
                         UI_MessageInfo_Update>();
  engine::Type::Register<UI_FadeInOut_Manager, UI_FadeInOut_Update, UI_MaskScreenSwitch_Update, ScreenSwitchModule>();
  engine::Type::Register<CountDownTimer, UITimer, Clock, FloatDelayCtrl>();
  engine::Type::Register<UI_Joystick_Ctrl, UI_ScrollerCtrl, UI_Item_Container, UI_WorldText_Update, FloatType,
                         UI_Waiting_Panel_Manager, UI_TestFull_Panel>();
  AddPanelCommands();
}

}  // namespace pelm
