#pragma once

#include <initializer_list>
#include <span>
#include <string>
#include <vector>

#include "engine/type/value.h"

namespace pelm {

/// How the client calls its scripts: CallMethod("Game", "OnInitOK") calls that function of that script module.
///
/// Does nothing without scripts, or without such a function. An error in the script is logged, and there are no
/// results.
std::vector<engine::Value> CallMethod(const std::string& module, const std::string& function,
                                      std::span<const engine::Value> arguments = {});
inline std::vector<engine::Value> CallMethod(const std::string& module, const std::string& function,
                                             std::initializer_list<engine::Value> arguments) {
  return CallMethod(module, function, std::span(arguments.begin(), arguments.size()));
}

}  // namespace pelm
