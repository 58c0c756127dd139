#pragma once

#include <string>
#include <vector>

#include "engine/type/value.h"

namespace pelm {

/// Small things that scripts and the client's own classes both need.
class Util {
 public:
  /// Calls the function of a script module: CallMethod("Game", "OnInitOK"). Without scripts it does nothing.
  static std::vector<engine::Value> CallMethod(const std::string& module, const std::string& function,
                                               const std::vector<engine::Value>& arguments = {});
};

}  // namespace pelm
