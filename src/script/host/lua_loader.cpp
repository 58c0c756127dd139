#include "script/host/lua_loader.h"

#include <algorithm>
#include <stdexcept>

#include "engine/asset/resources.h"

namespace pelm {

static bool IsForServers(std::string_view name) {
  constexpr std::string_view endings[] = {"_GS", "_GC", "_LS", "_C2S", "_S"};
  return std::ranges::any_of(endings, [&](std::string_view ending) { return name.ends_with(ending); });
}

std::string LuaLoader::ReadFile(const std::string& name) {
  constexpr std::string_view ending = ".lua";
  const std::string plain = name.ends_with(ending) ? name.substr(0, name.size() - ending.size()) : name;
  if (IsForServers(plain)) throw std::runtime_error("can't read " + name + ": invalid client file");

  const std::string path = "lua/" + plain + ".lua";
  std::optional<engine::AssetFile> file = engine::The<engine::Resources>().Open(path);
  if (!file) throw std::runtime_error("cannot open " + name + ": No such file or directory\n\tno resource " + path);
  return std::move(file->bytes);
}

}  // namespace pelm
