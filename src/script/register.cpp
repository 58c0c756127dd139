/*
 * Makes this part of the client known to the engine: it registers the types, names two layers and
 * adds the commands. What a type offers stands in its own Describe, such as that of PanelManager;
 * here is just the list.
 */
#include "script/register.h"

#include "engine/object/layers.h"
#include "engine/type/type_of.h"
#include "script/behaviour/delay_lua_fun.h"
#include "script/behaviour/long_press_event_trigger.h"
#include "script/behaviour/lua_behaviour.h"
#include "script/behaviour/sound_id.h"
#include "script/behaviour/ui_button_helper.h"
#include "script/behaviour/ui_export.h"
#include "script/boxes/message_command.h"
#include "script/boxes/ui_message_box_update.h"
#include "script/boxes/ui_message_info_update.h"
#include "script/boxes/ui_waiting_panel_manager.h"
#include "script/host/engine_services.h"
#include "script/host/lua_manager.h"
#include "script/panels/auto_adjust_all_screen.h"
#include "script/panels/panel_commands.h"
#include "script/panels/panel_manager.h"
#include "script/panels/ui_test_full_panel.h"
#include "script/timers/clock.h"
#include "script/timers/count_down_timer.h"
#include "script/timers/delay_time_remove.h"
#include "script/timers/float_delay_ctrl.h"
#include "script/timers/ui_timer.h"
#include "script/touch/event_forward.h"
#include "script/touch/event_pass.h"
#include "script/touch/pointer_trigger.h"
#include "script/touch/scene_tap_for_lua.h"
#include "script/transitions/screen_switch_base.h"
#include "script/transitions/ui_fade_in_out_manager.h"
#include "script/transitions/ui_fade_in_out_update.h"
#include "script/transitions/ui_mask_screen_switch_update.h"
#include "script/ui/layers.h"
#include "script/ui/ui_tools.h"
#include "script/ui/util.h"
#include "script/widgets/ui_item_container.h"
#include "script/widgets/ui_joystick_ctrl.h"
#include "script/widgets/ui_scroller_ctrl.h"
#include "script/widgets/ui_world_text_update.h"

namespace pelm {

void RegisterScript() {
  RegisterEngineServices();
  // Util and LuaManager lead from C++ into the scripts, and LuaBehaviour is what PanelManager adds
  // to each panel that it opens.
  engine::Type::Register<Util, LuaManager, LuaBehaviour>();
  engine::Type::Register<DelayTimeRemove, DelayLuaFun, LongPressEventTrigger, PointerTrigger, SceneTapForLua>();
  engine::Type::Register<EventForward, EventPass, SoundID, UIExport>();  // for templates

  // Only the names are given here; the numbers are the constants that code uses. PanelManager puts
  // its panels on kUILayer, which gets no name here.
  engine::The<engine::Layers>().Name(kSecondUILayer, "UI2");
  engine::The<engine::Layers>().Name(kBubbleLayer, "Bubble3DUI");
  // OwnedPanel and MiddleOfScreen aren't in the list: they are plain C++ helpers without a
  // Describe.
  engine::Type::Register<PanelManager, AutoAdjustAllScreen, UI_TestFull_Panel, UITools, UIButtonHelper>();
  engine::Type::Register<UI_MessageBox_Update, UI_MessageInfo_Update, UI_Waiting_Panel_Manager, FloatType>();
  engine::Type::Register<UI_FadeInOut_Manager, UI_FadeInOut_Update, UI_MaskScreenSwitch_Update, ScreenSwitchModule>();
  // Clock has an empty Describe, so it is registered with no fields or methods, while
  // CountDownTimer offers its own to scripts.
  engine::Type::Register<CountDownTimer, UITimer, Clock, FloatDelayCtrl>();
  engine::Type::Register<UI_Joystick_Ctrl, UI_ScrollerCtrl, UI_Item_Container, UI_WorldText_Update>();

  // The command "panel" reaches for PanelManager only when somebody runs it, so no panel needs to
  // be open at this point.
  AddPanelCommands();
  AddMessageCommand();
  AddScriptCommand();
}

}  // namespace pelm
