/*
 * Joins module and function with a dot, as in "Game.OnInitOK", and hands the call to the
 * LuaManager; if there is none, the result is empty.
 */
#include "script/host/call_method.h"

#include "script/host/lua_manager.h"

namespace pelm {

std::vector<engine::Value> CallMethod(const std::string& module, const std::string& function,
                                      std::span<const engine::Value> arguments) {
  auto* scripts = LuaManager::Find();
  return scripts ? scripts->CallFunction(module + "." + function, arguments) : std::vector<engine::Value>();
}

}  // namespace pelm
