#pragma once

#include "engine/base/service.h"

namespace pelm {

/// How fast the game goes, and what stands still in it while the rest goes on.
struct GameClock {
  float time_scale = 1;           // that of the engine, but while a skill slows everything down
  bool is_battle_paused = false;  // the battle says so; its timelines and effects wait
};

}  // namespace pelm
