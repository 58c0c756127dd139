#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The MD5 digest, as 32 digits and small letters. It tells files apart; it protects nothing.
std::string Md5(std::string_view bytes);

}  // namespace engine
