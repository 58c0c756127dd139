#pragma once

#include <memory>
#include <vector>

#include "framework/timers/timer.h"

namespace pelm {

/// The timers of one owner, who decides by which clock they go:
///
///     void Door::Update() { timers_.OnUpdate(The<Clock>().FrameTime()); }
///     void Door::Open() { timers_.Wait(2, [this] { Close(); }); }
class TimerMgr {
 public:
  using TimerPtr = std::shared_ptr<Timer>;

  TimerMgr() = default;
  ~TimerMgr() {
    while (!timers_->empty()) Clear();
  }
  TimerMgr(const TimerMgr&) = delete;
  TimerMgr& operator=(const TimerMgr&) = delete;

  /// Timers act in the order of adding. One that is added meanwhile still takes part.
  void OnUpdate(float deltaTime);
  void AddTimer(TimerPtr timer);

  /// Calls once after a delay; or from then on, in every update or interval, until the hold time is over.
  TimerPtr Wait(float triggerTime, Timer::EventHandler callback);
  TimerPtr Wait(float triggerTime, float holdTime, Timer::EventHandler callback);
  TimerPtr Wait(float triggerTime, float holdTime, float interval, Timer::EventHandler callback);
  TimerPtr Wait(float triggerTime, engine::Object* para, Timer::EventHandlerPara callback);
  TimerPtr Wait(float triggerTime, float holdTime, engine::Object* para, Timer::EventHandlerPara callback);
  TimerPtr Wait(float triggerTime, float holdTime, float interval, engine::Object* para,
                Timer::EventHandlerPara callback);

  // Nobody is told of what is cleared.
  void Clear();
  void Clear(const TimerPtr& timer);
  void Clear(float minTriggerLeft);  // and stops them: those that still wait for so long

  void Foreach(const std::function<void(Timer&)>& func);  // but those that leave meanwhile
  /// One step of every timer, as if a very long time had passed. They go on as before.
  void ForceExecuteNow();

 private:
  using Timers = std::vector<TimerPtr>;
  std::shared_ptr<Timers> timers_ = std::make_shared<Timers>();  // a callback may end their owner during a pass
};

}  // namespace pelm
