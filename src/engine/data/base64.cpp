/*
 * Converts between bytes and Base64 with OpenSSL's block functions, after checking letters, length
 * and padding itself.
 */
#include "engine/data/base64.h"

#include <openssl/evp.h>

#include <algorithm>

namespace engine {

static auto* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

std::string ToBase64(std::string_view bytes) {
  // One byte takes (1 + 2) / 3 * 4 = 4 letters, and 5 with the zero.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // the library ends it with a zero
  text.resize(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), Bytes(bytes), bytes.size()));
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  std::string packed(text);
  std::erase_if(packed, [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); });
  const size_t end = packed.find('=');
  const size_t fill = end == packed.npos ? 0 : packed.size() - end;
  constexpr std::string_view kLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/=";
  if (packed.find_first_not_of(kLetters) != packed.npos) return {};
  // Padding may only stand at the end: "QQ=A" has a fill of 2 but a single "=" and is refused.
  if (packed.size() % 4 != 0 || fill > 2 || std::ranges::count(packed, '=') != static_cast<int>(fill)) return {};
  std::string bytes(packed.size() / 4 * 3, '\0');
  if (EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), Bytes(packed), packed.size()) < 0) return {};
  // The library decodes padding as zero bytes: "QQ==" gives 3 bytes, of which 1 is real.
  bytes.resize(bytes.size() - fill);
  return bytes;
}

}  // namespace engine
