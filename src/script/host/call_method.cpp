#include "script/host/call_method.h"

#include "framework/facade/app_facade.h"
#include "script/host/lua_manager.h"

namespace pelm {

std::vector<engine::Value> CallMethod(const std::string& module, const std::string& function,
                                      std::span<const engine::Value> arguments) {
  auto* scripts = AppFacade::Instance().GetManager<LuaManager>("LuaManager");
  return scripts ? scripts->CallFunction(module + "." + function, arguments) : std::vector<engine::Value>();
}

}  // namespace pelm
