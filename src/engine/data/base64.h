#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string ToBase64(std::string_view bytes);
/// Empty if it isn't Base64. Blanks and line breaks don't count.
std::optional<std::string> FromBase64(std::string_view text);

}  // namespace engine
