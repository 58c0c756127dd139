#pragma once

#include "script/host/lua_manager.h"
#include "tests/support/world.h"

namespace tests {

/// A world in which scripts run, and see all classes that there are.
class ScriptWorld : public World {
 protected:
  ScriptWorld();

  /// Runs a script and returns its first result: Run("return 1 + 2"). If it fails, the log has the error.
  engine::Value Run(const std::string& script);

  pelm::LuaManager& scripts;
};

}  // namespace tests
