#pragma once

#include <string>

namespace pelm {

/// Tells scripts in which client they run: what it can do, and how new it is.
class LuaClientConst {
 public:
  static std::string SetClientConst();  // a script that sets a global flag with every line
};

}  // namespace pelm
