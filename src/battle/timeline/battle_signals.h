#pragma once

#include "engine/event/event.h"

namespace pelm {

/// What the battle tells all its timelines at once: OfVisit<BattleSignals>(). OrmunBattleEngine raises these.
struct BattleSignals {
  engine::Event<bool> on_pause;  // or goes on
  engine::Event<> on_stop;

  ~BattleSignals() { on_stop.Raise(); }  // nobody goes on fighting once the player has left the game
};

}  // namespace pelm
