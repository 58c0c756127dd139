#include "framework/timers/timer_mgr.h"

#include <algorithm>
#include <utility>

#include "engine/base/log.h"

namespace pelm {

void TimerMgr::OnUpdate(float deltaTime) {
  const auto timers = timers_;
  // Whoever waits for no time at all, again and again, would make this pass endless.
  size_t left = timers->size() + 10'000;
  for (size_t i = 0; i < timers->size();) {
    if (left-- == 0) return engine::The<engine::Log>().Error("Timers that add others without end were held back");
    TimerPtr timer = (*timers)[i];  // its listeners may clear the list
    if (timer->IsFinish()) {
      timers->erase(timers->begin() + i);
    } else {
      timer->Update(deltaTime);
      ++i;
    }
  }
}

void TimerMgr::AddTimer(TimerPtr timer) {
  if (timer) timers_->push_back(std::move(timer));
}

TimerMgr::TimerPtr TimerMgr::Wait(float triggerTime, Timer::EventHandler callback) {
  return Wait(triggerTime, 0, -1, std::move(callback));
}

TimerMgr::TimerPtr TimerMgr::Wait(float triggerTime, float holdTime, Timer::EventHandler callback) {
  return Wait(triggerTime, holdTime, -1, std::move(callback));
}

TimerMgr::TimerPtr TimerMgr::Wait(float triggerTime, float holdTime, float interval, Timer::EventHandler callback) {
  auto timer = std::make_shared<Timer>(triggerTime, holdTime, interval);
  if (callback) timer->EventUpdate.Add(std::move(callback));
  AddTimer(timer);
  return timer;
}

TimerMgr::TimerPtr TimerMgr::Wait(float triggerTime, engine::Object* para, Timer::EventHandlerPara callback) {
  return Wait(triggerTime, 0, -1, para, std::move(callback));
}

TimerMgr::TimerPtr TimerMgr::Wait(float triggerTime, float holdTime, engine::Object* para,
                                  Timer::EventHandlerPara callback) {
  return Wait(triggerTime, holdTime, -1, para, std::move(callback));
}

TimerMgr::TimerPtr TimerMgr::Wait(float triggerTime, float holdTime, float interval, engine::Object* para,
                                  Timer::EventHandlerPara callback) {
  TimerPtr timer = Wait(triggerTime, holdTime, interval, nullptr);
  timer->ParaObject = para;
  if (callback) timer->EventUpdatePara.Add(std::move(callback));
  return timer;
}

// Timers leave the list before they go: what their callbacks hold may add others as it ends.
void TimerMgr::Clear() { const Timers cleared = std::exchange(*timers_, {}); }

void TimerMgr::Clear(const TimerPtr& timer) {
  auto found = std::ranges::find(*timers_, timer);
  if (found != timers_->end()) timers_->erase(found);
}

void TimerMgr::Clear(float minTriggerLeft) {
  Timers cleared;
  for (size_t i = timers_->size(); i-- > 0;) {
    if ((*timers_)[i]->GetTriggerReleaseTime() < minTriggerLeft) continue;
    cleared.push_back(std::move((*timers_)[i]));
    timers_->erase(timers_->begin() + i);
  }
  for (const TimerPtr& timer : cleared) timer->Stop();
}

void TimerMgr::Foreach(const std::function<void(Timer&)>& func) {
  if (!func) return;
  const auto timers = timers_;
  const Timers all = *timers;  // one that waits anew each time it is forced adds another one
  for (size_t i = 0; i < all.size(); ++i) {
    // Those that leave move the others towards the beginning: a timer is at its old place, or before it.
    const auto farther = timers->rend() - static_cast<ptrdiff_t>(std::min(i + 1, timers->size()));
    if (std::find(farther, timers->rend(), all[i]) != timers->rend()) func(*all[i]);
  }
}

void TimerMgr::ForceExecuteNow() {
  Foreach([](Timer& timer) { timer.Do(9999); });
}

}  // namespace pelm
