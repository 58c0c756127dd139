#pragma once

#include <functional>

#include "engine/routine/routine.h"

namespace pelm {

/// What the update needs of those that lie above it. They say here how it is done: The<AboveUpdate>().
struct AboveUpdate {
  std::function<engine::Routine()> go_to_login;  // from the first question to the servers on
  std::function<engine::Routine()> reset_game;   // to where no script had run, if one has
};

}  // namespace pelm
