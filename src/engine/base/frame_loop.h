#pragma once

#include <deque>
#include <functional>
#include <utility>
#include <vector>

#include "engine/base/service.h"

namespace engine {

/// Where systems take part in the frames, and where the program is paused and ended. RunFrame in
/// "engine/frame/run_frame.h" says what happens in a frame, in which order.
class FrameLoop {
 public:
  /// Where the systems that are no components take part. The late tick is the game's own, after everything has moved.
  enum class Phase { Input, FixedStep, LateTick, Sound, Layout, Draw };
  /// Calls of one phase are made in the order of adding.
  void At(Phase phase, std::function<void()> call) { calls_.emplace_back(phase, std::move(call)); }

  /// Nobody looks, or somebody does again. Reported to all behaviours at the start of the next frame. During a pause the
  /// frames are few, game time stands still, and nothing is painted or heard; what waits for a server goes on.
  void SetPaused(bool paused) { events_.push_back(paused ? Event::Pause : Event::Resume); }
  bool IsPaused() const { return is_paused_; }
  /// Ends the program after the frame in which behaviours were told.
  void Quit() { events_.push_back(Event::Quit); }
  bool HasQuit() const { return has_quit_; }

  // For RunFrame.
  void Call(Phase phase);
  enum class Event { Pause, Resume, Quit };
  void ReportEvents(const std::function<void(Event event)>& report);

 private:
  std::deque<std::pair<Phase, std::function<void()>>> calls_;  // one that runs may add others
  std::vector<Event> events_;
  bool is_paused_ = false, has_quit_ = false;
};

}  // namespace engine
