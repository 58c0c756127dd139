/*
 * Runs a one-line chunk through LuaManager::DoString that logs debug.traceback(), as an error or a
 * warning; without a LuaManager nothing happens.
 */
#include "script/host/script_stack.h"

#include "engine/base/log.h"
#include "framework/facade/app_facade.h"
#include "script/host/lua_manager.h"

namespace pelm {

void LogScriptStack(bool as_error) {
  engine::Guard("Logging the script's stack", [&] {
    if (auto* scripts = AppFacade::Instance().GetManager<LuaManager>("LuaManager"))
      scripts->DoString(as_error ? "Debug.LogError(debug.traceback())" : "Debug.LogWarning(debug.traceback())");
  });
}

}  // namespace pelm
