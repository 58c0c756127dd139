/*
 * Turns ticks into logic frames and calls the one shared listener for each requested frame that is
 * due, the earliest first.
 */
#include "script/timers/script_timer.h"

#include "config/visit.h"
#include "engine/base/log.h"

namespace pelm {

struct TimePointListener {
  std::function<void(double, bool)> call;
};

void ScriptTimer::RegisterOnTimeCallback(std::function<void(double, bool)> callback) {
  OfVisit<TimePointListener>().call = std::move(callback);
}

uint64_t ScriptTimer::Register(uint64_t frame) {
  time_points_.insert(frame);
  return frame;
}

void ScriptTimer::Count(uint64_t tick) {
  if (tick - last_tick_ < INTERVAL) return;
  // Adding the interval, not taking over the tick, keeps the beat: if a frame is counted late at
  // tick 7 instead of 6, the next still begins at 9.
  last_tick_ += INTERVAL;
  ++frame_;
  while (!time_points_.empty() && *time_points_.begin() <= static_cast<uint64_t>(frame_)) {
    const uint64_t due = *time_points_.begin();
    engine::Guard("A time point", [&] {
      if (const auto on_time = OfVisit<TimePointListener>().call) on_time(static_cast<double>(due), is_scalable_);
    });
    time_points_.erase(due);
  }
}

}  // namespace pelm
