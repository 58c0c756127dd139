#pragma once

#include <functional>
#include <set>

#include "framework/game_module.h"

namespace pelm {

/// Counts logic frames, which are three ticks long, and tells the scripts when one begins that they have asked for.
class ScriptTimer : public GameModule {
 public:
  static constexpr uint64_t INTERVAL = 3;

  /// Asks for a call in that logic frame, or in the next one if it is over. Returns the frame.
  uint64_t Register(uint64_t frame);
  /// Sets the callback of both timers. It gets the frame that was asked for, and whether that counts scaled time.
  static void RegisterOnTimeCallback(std::function<void(double frame, bool isScalable)> callback);
  /// Drops all requests. The frames go on.
  void Reset() { time_points_.clear(); }

 protected:
  explicit ScriptTimer(bool isScalable) : is_scalable_(isScalable) {}
  void Count(uint64_t tick);
  int Frame() const { return frame_; }

 private:
  const bool is_scalable_;
  uint64_t last_tick_ = 0;  // with which the present frame began
  int frame_ = 0;
  std::set<uint64_t> time_points_;
};

class NormalScriptTimer : public ScriptTimer {
 public:
  NormalScriptTimer() : ScriptTimer(false) {}
  int GetLogicFrame() const { return Frame(); }
  void OnUnscaledFixedUpdate(uint64_t tick) override { Count(tick); }
};

class ScalableScriptTimer : public ScriptTimer {
 public:
  ScalableScriptTimer() : ScriptTimer(true) {}
  int GetBattleLogicFrame() const { return Frame(); }
  void OnScaledFixedUpdate(uint64_t tick) override { Count(tick); }
};

}  // namespace pelm
