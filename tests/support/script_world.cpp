#include "tests/support/script_world.h"

#include "actor/register.h"
#include "config/register.h"
#include "engine/register.h"
#include "framework/facade/app_facade.h"
#include "framework/register.h"
#include "launch/register.h"
#include "render/register.h"
#include "script/register.h"
#include "tests/support/bundles.h"
#include "text/register.h"
#include "update/register.h"

namespace tests {

ScriptWorld::ScriptWorld() : scripts(Make("GameManager").Add<pelm::LuaManager>()) {
  pelm::AppFacade::Instance().AddManager("LuaManager", scripts);
  engine::RegisterEngine();
  pelm::RegisterConfig();
  pelm::RegisterFramework();
  pelm::RegisterActor();
  pelm::RegisterLaunch();
  pelm::RegisterText();
  pelm::RegisterEffects();
  pelm::RegisterScript();
  pelm::RegisterUpdate();
  StartBundles({{"lua_64/Main.lua", "function Main() end"}});
  scripts.InitStart();
}

engine::Value ScriptWorld::Run(const std::string& script) {
  scripts.DoString("function RunForTest() " + script + "\nend");
  std::vector<engine::Value> results = scripts.CallFunction("RunForTest");
  return results.empty() ? engine::Value() : results.front();
}

}  // namespace tests
