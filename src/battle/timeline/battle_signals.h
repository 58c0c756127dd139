#pragma once

#include "engine/base/service.h"
#include "engine/event/event.h"

namespace pelm {

/// What the battle tells all its timelines at once. OrmunBattleEngine raises these.
struct BattleSignals {
  engine::Event<bool> on_pause;  // or goes on
  engine::Event<> on_stop;
};

}  // namespace pelm
