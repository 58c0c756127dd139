#pragma once

#include "engine/base/service.h"

namespace pelm {

/// What stands still in the game while the rest goes on.
struct GameClock {
  bool is_battle_paused = false;  // the battle says so; its timelines and effects wait
};

}  // namespace pelm
