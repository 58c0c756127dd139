#include "script/host/lua_manager.h"

#include <stdexcept>

namespace pelm {

void LuaManager::InitStart() { throw std::runtime_error("[LuaManager] There is no script runtime yet"); }

void LuaManager::DoFile(const std::string& name) { throw std::runtime_error("[LuaManager] Nothing can run " + name); }

void LuaManager::DoString(const std::string&) {}

std::vector<engine::Value> LuaManager::CallFunction(const std::string&, std::span<const engine::Value>) { return {}; }

void LuaManager::Close() {}

}  // namespace pelm
