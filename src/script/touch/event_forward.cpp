/*
 * Hands a click on to the target's click handler and raises SuccessAction if there was one, but
 * does nothing during the countdown of DelayLuaFun.
 */
#include "script/touch/event_forward.h"

#include "engine/input/send.h"
#include "engine/type/type_of.h"
#include "script/behaviour/delay_lua_fun.h"

namespace pelm {

void EventForward::OnPointerClick(engine::PointerEvent& event) {
  if (!Target || DelayLuaFun::IsInCountDown()) return;
  // The target's handler may destroy this component, so it is checked again before the event is
  // raised.
  const engine::Ref self(this);
  const bool is_handled = engine::SendTo(*Target, &engine::PointerClickHandler::OnPointerClick, event);
  if (is_handled && self) SuccessAction.Raise();
}

void EventForward::Describe(engine::TypeOf<EventForward>& type) {
  type.Field<&EventForward::Target>().Field<&EventForward::SuccessAction>();
}

}  // namespace pelm
