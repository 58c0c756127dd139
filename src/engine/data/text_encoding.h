#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The text of a file as UTF-8 and without a byte order mark. Such a mark may say that the bytes are UTF-16 or UTF-32;
/// without one they are UTF-8 already.
std::string DecodeText(std::string_view bytes);

/// With U+FFFD for every byte that belongs to no character in UTF-8.
std::string ReplaceBadBytes(std::string_view text);

}  // namespace engine
