#pragma once

#include <chrono>
#include <cstdint>

#include "engine/base/service.h"

namespace engine {

/// Game time, which moves once a frame and stretches with the time scale, and the time of day.
class Clock {
 public:
  using Moment = std::chrono::system_clock::time_point;
  virtual ~Clock() = default;

  // Seconds that the current frame stands for, and their sum. Everything that the player sees moves by these.
  float FrameTime() const { return frame_time_; }
  float UnscaledFrameTime() const { return unscaled_frame_time_; }
  double Time() const { return time_; }
  double UnscaledTime() const { return unscaled_time_; }
  uint64_t Frame() const { return frame_; }

  float TimeScale() const { return time_scale_; }
  void SetTimeScale(float scale);  // from the next frame on; what isn't from 0 to 100 changes nothing

  /// Some things happen in steps of the same length: as many in a frame as fit into the time that has passed.
  float FixedStep() const { return kFixedStep; }
  double FixedTime() const { return fixed_time_; }  // game time of the latest one

  /// Seconds since the start of the process, also within a frame. For measuring and for time-outs.
  virtual double RealTime() const;
  /// The wall clock; it may jump.
  virtual Moment Now() const { return std::chrono::system_clock::now(); }
  /// Seconds to add to UTC for the wall clock of this place at a moment.
  virtual int LocalOffset(Moment moment) const;

  // Called by the frame loop: at the start of each frame, and for its fixed steps until none is due.
  void Advance(float seconds, bool is_paused = false);  // then game time stands still
  bool BeginFixedStep();
  void SkipFixedSteps() { fixed_time_ = time_; }

 private:
  static constexpr float kFixedStep = 0.02f;

  float frame_time_ = 0, unscaled_frame_time_ = 0, time_scale_ = 1;
  double time_ = 0, unscaled_time_ = 0, fixed_time_ = 0;
  uint64_t frame_ = 0;
};

}  // namespace engine
