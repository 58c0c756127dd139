#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/type/value.h"
#include "framework/facade/manager.h"

namespace pelm {

/// The script runtime. There is none yet: it can't be started, and so no script runs.
class LuaManager : public Manager {
 public:
  // These throw what goes wrong.
  void InitStart();
  void DoFile(const std::string& name);

  // Without a runtime these do nothing.
  void DoString(const std::string& chunk);
  /// "Game.OnInitOK" is the function OnInitOK of the global table Game. What goes wrong is logged.
  std::vector<engine::Value> CallFunction(const std::string& name, std::span<const engine::Value> arguments = {});
  void Close();
};

}  // namespace pelm
