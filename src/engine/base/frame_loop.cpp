/*
 * Runs the systems' calls phase by phase, and passes on queued pause and quit events.
 */
#include "engine/base/frame_loop.h"

#include "engine/base/log.h"

namespace engine {

void FrameLoop::Call(Phase phase) {
  for (size_t i = 0; i < calls_.size(); ++i) {
    if (calls_[i].first == phase) Guard("A part of the frame", calls_[i].second);
  }
}

void FrameLoop::ReportEvents(const std::function<void(Event event)>& report) {
  // Emptied first, so what a report queues waits for the next round.
  for (Event event : std::exchange(events_, {})) {
    if (event != Event::Quit) is_paused_ = event == Event::Pause;
    report(event);
    has_quit_ |= event == Event::Quit;
  }
}

}  // namespace engine
