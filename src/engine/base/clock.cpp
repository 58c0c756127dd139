/*
 * Moves game time on once a frame, scaled or halted, and reads real time from the system's clocks.
 */
#include "engine/base/clock.h"

#include <ctime>

namespace engine {

static const auto process_start = std::chrono::steady_clock::now();

double Clock::RealTime() const {
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - process_start).count();
}

int Clock::LocalOffset(Moment moment) const {
  std::time_t seconds = std::chrono::system_clock::to_time_t(moment);
  std::tm local{};
  localtime_r(&seconds, &local);
  return static_cast<int>(local.tm_gmtoff);
}

void Clock::SetTimeScale(float scale) {
  // NaN fails both comparisons and is ignored too.
  if (scale >= 0 && scale <= 100) time_scale_ = scale;
}

bool Clock::BeginFixedStep() {
  // What doesn't fill a step is kept: 0.05 seconds give two steps, and 0.01 waits for later
  // frames.
  if (fixed_time_ + kFixedStep > time_) return false;
  fixed_time_ += kFixedStep;
  return true;
}

void Clock::Advance(float seconds, bool is_paused) {
  ++frame_;
  unscaled_frame_time_ = seconds;
  unscaled_time_ += seconds;
  frame_time_ = is_paused ? 0 : seconds * time_scale_;
  time_ += frame_time_;
}

}  // namespace engine
