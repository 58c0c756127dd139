#pragma once

#include "engine/base/clock.h"
#include "engine/routine/routine.h"

namespace engine {

/// Like Seconds, but also where the game's time stands still or runs faster.
class UnscaledSeconds : public detail::Wait {
 public:
  explicit UnscaledSeconds(double seconds) : end_(The<Clock>().UnscaledTime() + seconds) {}
  bool IsOver() override { return The<Clock>().UnscaledTime() >= end_; }
  void await_resume() {}

 private:
  double end_;
};

}  // namespace engine
