/*
 * Checks a script's name and returns its text; a refused or missing script ends in an exception.
 */
#include "script/host/lua_loader.h"

#include <algorithm>
#include <stdexcept>

#include "assets/resource_manager.h"

namespace pelm {

static bool IsForServers(std::string_view name) {
  // "_C2S" ends in "2S" and "_GS" in "GS", so "_S" doesn't cover them.
  constexpr std::string_view endings[] = {"_GS", "_GC", "_LS", "_C2S", "_S"};
  return std::ranges::any_of(endings, [&](std::string_view ending) { return name.ends_with(ending); });
}

std::string LuaLoader::ReadFile(const std::string& name) {
  constexpr std::string_view ending = ".lua";
  const std::string plain = name.ends_with(ending) ? name.substr(0, name.size() - ending.size()) : name;
  // Tested without the ending, so "Game_S.lua" is refused as well.
  if (IsForServers(plain)) throw std::runtime_error("can't read " + name + ": invalid client file");

  auto file = ResourceManager::LoadLuaFile(plain);
  if (!file) throw std::runtime_error("cannot open " + name + ": No such file or directory");
  return std::move(*file);
}

}  // namespace pelm
