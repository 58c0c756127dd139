/*
 * Sets up a script host whose Main does nothing, and runs a piece of script by wrapping it in a
 * global function and calling that for its results.
 */
#include "tests/support/script_world.h"

#include "framework/facade/app_facade.h"
#include "game/register.h"
#include "tests/support/bundles.h"

namespace tests {

ScriptWorld::ScriptWorld() : scripts(Make("GameManager").Add<pelm::LuaManager>()) {
  pelm::AppFacade::Instance().AddManager("LuaManager", scripts);
  pelm::RegisterClient();
  StartBundles({{"lua_64/Main.lua", "function Main() end"}});
  scripts.InitStart();
}

engine::Value ScriptWorld::Run(const std::string& script) {
  // The line break keeps a comment at the end of the script from swallowing the closing word.
  scripts.DoString("function RunForTest() " + script + "\nend");
  std::vector<engine::Value> results = scripts.CallFunction("RunForTest");
  return results.empty() ? engine::Value() : results.front();
}

}  // namespace tests
