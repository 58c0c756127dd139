/*
 * Joins module and function with a dot for LuaManager::CallFunction, so "Game" and "OnInitOK"
 * become "Game.OnInitOK"; without a manager the result is empty.
 */
#include "script/host/util.h"

#include "framework/facade/app_facade.h"
#include "script/host/lua_manager.h"

namespace pelm {

std::vector<engine::Value> Util::CallMethod(const std::string& module, const std::string& function,
                                            const std::vector<engine::Value>& arguments) {
  auto* scripts = AppFacade::Instance().GetManager<LuaManager>("LuaManager");
  return scripts ? scripts->CallFunction(module + "." + function, arguments) : std::vector<engine::Value>();
}

}  // namespace pelm
