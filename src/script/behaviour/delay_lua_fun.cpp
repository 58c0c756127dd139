/*
 * Holds script functions back until Interval has passed in game time, unless EnableDelay is off.
 * Invoke shares last_invoke_time with all other instances, while InvokeToggle keeps a time for
 * each instance.
 */
#include "script/behaviour/delay_lua_fun.h"

#include "engine/base/clock.h"
#include "engine/type/type_of.h"

namespace pelm {

static double last_invoke_time = 0;

static double Now() { return engine::The<engine::Clock>().Time(); }

// Two hundred milliseconds are over after twelve frames of a sixtieth, whatever their sum is in the last digit.
static float Since(double time) { return static_cast<float>(Now() - time); }

bool DelayLuaFun::IsInCountDown() { return Since(last_invoke_time) < Interval; }
void DelayLuaFun::SetNow() { last_invoke_time = Now(); }
void DelayLuaFun::ClearTime() { last_invoke_time = 0; }

void DelayLuaFun::Invoke(std::span<const engine::Value> arguments) {
  if (!CanInvoke()) return;
  Func.Call(arguments);
  // A function without the delay sets the shared time too, and so holds up the others. Set after
  // the call, it also overrides a ClearTime made within the function.
  SetNow();
}

// At exactly Interval a switch still waits, while IsInCountDown already lets a click through.
bool DelayLuaFun::CanInvokeToggle() const { return !EnableDelay || Since(last_toggle_time_) > Interval; }

bool DelayLuaFun::InvokeToggle(std::span<const engine::Value> arguments) {
  if (!CanInvokeToggle()) return false;
  Func.Call(arguments);
  last_toggle_time_ = Now();
  return true;
}

void DelayLuaFun::Describe(engine::TypeOf<DelayLuaFun>& type) {
  type.ForScripts().Constructor<>()
      .StaticField<&Interval>()
      .Static<&SetNow>()
      .Static<&ClearTime>()
      .Static<&IsInCountDown>();
}

}  // namespace pelm
