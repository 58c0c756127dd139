/*
 * Keeps waiting callbacks in one timer manager, which Update moves on by the frame time. Both
 * script calls go through Start, and the one with an id also remembers its timer so that the next
 * call under that id can replace it.
 */
#include "script/timers/delay_time_remove.h"

#include "engine/base/clock.h"
#include "engine/type/type_of.h"

namespace pelm {

void DelayTimeRemove::Update() { timers_.OnUpdate(engine::The<engine::Clock>().FrameTime()); }

TimerMgr::TimerPtr DelayTimeRemove::Start(float delay, engine::Callable callback) {
  Func = callback;
  // The timer has its own copy, so setting Func later doesn't change what this wait calls.
  return timers_.Wait(delay, [callback] { callback(); });
}

void DelayTimeRemove::SetDelayCallBack(float delay, engine::Callable callback) { Start(delay, std::move(callback)); }

void DelayTimeRemove::SetDelayCallBackById(float delay, engine::Callable callback, int id) {
  TimerMgr::TimerPtr& timer = by_id_[id];
  if (timer) timers_.Clear(timer);
  timer = Start(delay, std::move(callback));
}

void DelayTimeRemove::Describe(engine::TypeOf<DelayTimeRemove>& type) {
  type.ForScripts().Method<&DelayTimeRemove::SetDelayCallBack>()
      .Method<&DelayTimeRemove::SetDelayCallBackById>()
      .Computed(
          "Func", [](const DelayTimeRemove& self) { return self.Func; },
          [](DelayTimeRemove& self, engine::Callable function) { self.Func = std::move(function); });
}

}  // namespace pelm
