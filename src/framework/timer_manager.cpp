/*
 * Calls registered targets in repeated passes. Adding puts a shared entry into the list, while
 * removing and stopping only set its flags; RunTimerPass reads these, calls the targets and
 * afterwards drops what is marked.
 */
#include "framework/timer_manager.h"

#include <algorithm>

#include "engine/base/log.h"

namespace pelm {

void TimerManager::StartTimer(float interval) {
  Interval = interval;
  CallEvery(0, interval, [this] { RunTimerPass(); });
}

bool TimerManager::Has(const TimerInfoPtr& info) const { return info && std::ranges::count(entries_, info); }

void TimerManager::AddTimerEvent(const TimerInfoPtr& info) {
  if (info && !Has(info)) entries_.push_back(info);
}

void TimerManager::RemoveTimerEvent(const TimerInfoPtr& info) {
  // Marks the entry rather than erasing it, because a target may call this during a pass, which
  // walks the list by index.
  if (Has(info)) info->deleted = true;
}

void TimerManager::StopTimerEvent(const TimerInfoPtr& info) {
  if (Has(info)) info->stop = true;
}

void TimerManager::ResumeTimerEvent(const TimerInfoPtr& info) {
  if (Has(info)) info->deleted = false;
}

void TimerManager::RunTimerPass() {
  for (size_t i = 0; i < entries_.size(); ++i) {  // targets may add others
    // The copied pointer stays valid when a target adds an entry and the vector moves its
    // contents.
    TimerInfoPtr info = entries_[i];
    if (info->deleted || info->stop) continue;
    engine::Guard("A timer's target", [&] {
      dynamic_cast<ITimerBehaviour&>(*info->target).TimerUpdate();
      ++info->tick;
    });
  }
  std::erase_if(entries_, [](const TimerInfoPtr& info) { return info->deleted || !info->target; });
}

}  // namespace pelm
