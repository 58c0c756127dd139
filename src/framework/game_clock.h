#pragma once

#include "config/visit.h"
#include "engine/base/clock.h"

namespace pelm {

/// How fast the game goes, and what stands still in it while the rest goes on: OfVisit<GameClock>(). Whoever leaves the
/// game while it stands still finds a login that doesn't.
struct GameClock {
  float time_scale = 1;           // that of the engine, but while a skill slows everything down
  bool is_battle_paused = false;  // the battle says so; its timelines and effects wait

  ~GameClock() { engine::The<engine::Clock>().SetTimeScale(1); }
};

}  // namespace pelm
