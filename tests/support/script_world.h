#pragma once

#include "script/host/lua_manager.h"
#include "tests/support/world.h"

namespace tests {

/// A world in which scripts run, and see all classes that there are.
class ScriptWorld : public World {
 protected:
  ScriptWorld();

  /// Runs a script and gives its first result: Run("return 1 + 2"). What it fails with stands in the log as an error.
  engine::Value Run(const std::string& script);

  pelm::LuaManager& scripts;
};

}  // namespace tests
