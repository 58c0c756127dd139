#include "script/timers/script_timer.h"

#include "engine/base/log.h"

namespace pelm {

static std::function<void(double, bool)> on_time;

void ScriptTimer::RegisterOnTimeCallback(std::function<void(double, bool)> callback) { on_time = std::move(callback); }

uint64_t ScriptTimer::Register(uint64_t frame) {
  time_points_.insert(frame);
  return frame;
}

void ScriptTimer::Count(uint64_t tick) {
  if (tick - last_tick_ < INTERVAL) return;
  last_tick_ += INTERVAL;
  ++frame_;
  while (!time_points_.empty() && *time_points_.begin() <= static_cast<uint64_t>(frame_)) {
    const uint64_t due = *time_points_.begin();
    engine::Guard("A time point", [&] {
      if (on_time) on_time(static_cast<double>(due), is_scalable_);
    });
    time_points_.erase(due);
  }
}

}  // namespace pelm
