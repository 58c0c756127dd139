#pragma once

#include "engine/event/event.h"
#include "framework/game_module.h"

namespace pelm {

/// The clock of all timelines: 30 frames for every second of the game. Frames that were missed come later, all of them,
/// so that a battle goes the same way on a slow phone.
class TimelineModule : public GameModule {
 public:
  engine::Event<> on_frame;

 private:
  static constexpr uint64_t kTicks = 2;  // of the game, for a frame
  void OnScaledFixedUpdate(uint64_t tick) override {
    if (tick % kTicks == 0) on_frame.Raise();
  }
};

}  // namespace pelm
