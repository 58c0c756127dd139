#pragma once

#include <functional>
#include <string>

#include "engine/routine/routine.h"

namespace pelm {

/// Leads from the logo to the game. It can't ask the servers anything yet.
class LaunchManager {
 public:
  static LaunchManager& Instance();

  /// Finds out whether the client is online, and calls when it knows.
  engine::Routine CheckAppState(std::function<void()> completion);
  /// Finds out whether the servers have switched a function on.
  engine::Routine CheckFunctionState(std::string name, std::function<void(bool isOn)> completion);
};

}  // namespace pelm
