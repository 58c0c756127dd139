#include "script/register.h"

#include "engine/type/type_of.h"
#include "script/behaviour/delay_lua_fun.h"
#include "script/behaviour/event_forward.h"
#include "script/behaviour/event_pass.h"
#include "script/behaviour/long_press_event_trigger.h"
#include "script/behaviour/lua_behaviour.h"
#include "script/behaviour/pointer_trigger.h"
#include "script/behaviour/scene_tap_for_lua.h"
#include "script/behaviour/sound_id.h"
#include "script/behaviour/ui_export.h"
#include "script/host/bound_classes.h"
#include "script/host/engine_services.h"
#include "script/host/lua_manager.h"
#include "script/host/util.h"
#include "script/timers/delay_time_remove.h"
#include "script/ui/register.h"

namespace pelm {

void RegisterScript() {
  RegisterEngineServices();
  engine::Type::Register<Util, LuaManager, LuaBehaviour>();
  engine::Type::Register<DelayTimeRemove, DelayLuaFun, LongPressEventTrigger, PointerTrigger, SceneTapForLua>();
  engine::Type::Register<EventForward, EventPass, SoundID, UIExport>();  // for templates
  RegisterPanels();
  AddMissingCommand();
  AddScriptCommand();
}

}  // namespace pelm
