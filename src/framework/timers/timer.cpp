#include "framework/timers/timer.h"

#include <cmath>

#include "engine/base/log.h"

namespace pelm {

constexpr float kRounding = 0.0001f;  // what sums of frame times may fall short by

/// Scripts that divide 0 by 0 get no time, rather than one that is never over.
static float OrZero(float seconds) { return std::isnan(seconds) ? 0 : seconds; }

Timer::Timer(float triggerTime, float holdTime, float interval) { Restart(triggerTime, holdTime, interval); }

void Timer::Restart(float triggerTime, float holdTime, float interval) {
  running_ = true;
  inited_ = ended_ = false;
  ResetTriggerTime(triggerTime);
  ResetHoldTime(holdTime);
  interval_ = bank_ = OrZero(interval);  // so that there is a first step at once
}

void Timer::ResetTriggerTime(float triggerTime) {
  trigger_time_ = OrZero(triggerTime);
  trigger_elapsed_ = 0;
}

void Timer::ResetHoldTime(float holdTime) {
  hold_time_ = OrZero(holdTime);
  hold_elapsed_ = 0;
}

// Whether something is due depends on the time before this update, which is counted afterwards.
void Timer::Update(float deltaTime) {
  if (!running_) return;
  if (trigger_elapsed_ + 0.00001 >= trigger_time_) {
    if (hold_time_ + kRounding >= 0) Hold(deltaTime);
    if (interval_ > kRounding) {
      StepThroughIntervals();
      bank_ += deltaTime;
    } else {
      Do(deltaTime);
    }
  }
  trigger_elapsed_ += deltaTime;
}

void Timer::Hold(float deltaTime) {
  if (hold_time_ <= hold_elapsed_ + kRounding) {
    running_ = false;
    bank_ -= hold_elapsed_ - hold_time_;
  }
  hold_elapsed_ += deltaTime;
}

void Timer::StepThroughIntervals() {
  // A listener that restarts the timer fills the bank again, so the bank alone may never end this.
  for (float left = bank_ / interval_ + 10'000; interval_ > kRounding && bank_ + kRounding >= interval_; --left) {
    if (left < 0) return engine::The<engine::Log>().Error("A timer that restarts itself without end was held back");
    bank_ -= interval_;
    Do(interval_);
  }
}

void Timer::Do(float stepTime) {
  if (!inited_) {
    inited_ = true;
    OnInit();
    EventInit.Raise();
  }
  OnStep(stepTime);
  EventUpdate.Raise();
  EventUpdatePara.Raise(ParaObject.Get());
  if (!ended_ && !running_) {
    ended_ = true;
    OnEnd();
    EventEnd.Raise();
  }
}

}  // namespace pelm
