#pragma once

#include "framework/game_module.h"

namespace pelm {

/// Plays the timelines of battles. There are none yet.
class TimelineModule : public GameModule {};

}  // namespace pelm
