#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// For the end of a message that says that a name is unknown: the known names that are like it, or nothing.
///
///     there is no such field; nearest: "color"
std::string Nearest(std::string_view name, const std::vector<std::string>& names);

}  // namespace engine
