#pragma once

#include <optional>

#include "engine/data/json_forward.h"

namespace pelm {

/// What the player has settled for all runs: an object that the client and its scripts share, in the preference
/// "GameSetting".
class GameSettings {
 public:
  static std::optional<engine::Json>
  Load();  // empty if there are none, or, with a line in the log, if they are damaged
  static void Save(const engine::Json& settings);
};

}  // namespace pelm
