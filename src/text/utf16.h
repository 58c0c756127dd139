#pragma once

#include <string>
#include <string_view>

namespace pelm {

// The game's tables and rules count in UTF-16 code units. What can't be converted becomes U+FFFD.
std::u16string ToUtf16(std::string_view utf8);
std::string ToUtf8(std::u16string_view utf16);

}  // namespace pelm
