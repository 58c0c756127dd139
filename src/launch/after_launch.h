#pragma once

#include <functional>

#include "engine/routine/routine.h"

namespace pelm {

/// What follows the launch lies above it. Whoever does it says so here: The<AfterLaunch>(). What can't be done is
/// thrown.
struct AfterLaunch {
  std::function<engine::Routine()> start_game;  // ends when its scripts let the player log in
  std::function<engine::Routine()> show_login;  // ends when the login panel is there
};

}  // namespace pelm
