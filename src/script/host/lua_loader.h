#pragma once

#include <string>

namespace pelm {

/// Where the runtime gets its scripts from.
class LuaLoader {
 public:
  /// "Base/Game_C". Throws if there is no such script, or if it is meant for servers.
  static std::string ReadFile(const std::string& name);
};

}  // namespace pelm
