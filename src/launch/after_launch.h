#pragma once

#include <functional>

#include "engine/routine/routine.h"

namespace pelm {

/// What follows the launch lies above it. Whoever does it says so here: The<AfterLaunch>().
struct AfterLaunch {
  std::function<engine::Routine()> start_game;  // ends when its scripts let the player log in
  std::function<void()> show_login;
};

}  // namespace pelm
