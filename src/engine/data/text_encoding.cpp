/*
 * Turns bytes of several Unicode encodings into UTF-8, and separately mends text that is meant to
 * be UTF-8 already. Decoding picks the encoding by the mark at the start and leaves unmarked bytes
 * unchecked. Mending walks through the text character by character.
 */
#include "engine/data/text_encoding.h"

#include <iconv.h>

#include <algorithm>

namespace engine {

/// Up to the first bytes that make no sense.
static std::string Recode(std::string_view bytes, const char* encoding) {
  std::string text(bytes.size() * 2, '\0');  // two bytes become three at most
  char* in = const_cast<char*>(bytes.data());
  char* out = text.data();
  size_t in_left = bytes.size(), out_left = text.size();
  iconv_t converter = iconv_open("UTF-8", encoding);
  iconv(converter, &in, &in_left, &out, &out_left);
  iconv_close(converter);
  // iconv moves `out` past what it wrote, so the difference is the length, also when it stopped
  // early.
  text.resize(out - text.data());
  return text;
}

std::string DecodeText(std::string_view bytes) {
  using namespace std::literals;
  static constexpr struct {
    std::string_view mark;
    const char* encoding;
  } marks[] = {{"\xEF\xBB\xBF"sv, nullptr},
               {"\xFF\xFE\0\0"sv, "UTF-32LE"},  // before UTF-16, whose mark it begins with
               {"\0\0\xFE\xFF"sv, "UTF-32BE"},
               {"\xFF\xFE"sv, "UTF-16LE"},
               {"\xFE\xFF"sv, "UTF-16BE"}};
  for (const auto& [mark, encoding] : marks) {
    if (!bytes.starts_with(mark)) continue;
    bytes.remove_prefix(mark.size());
    return encoding ? Recode(bytes, encoding) : std::string(bytes);
  }
  return std::string(bytes);
}

/// The bytes of the character that begins a text; 0 if they are none.
static size_t CharacterSize(std::string_view text) {
  // Past the end it gives 0, which is no continuation byte, so a character that is cut off fails
  // in the loop.
  const auto byte = [&](size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
  const unsigned first = byte(0);
  if (first < 0x80) return 1;
  const size_t size = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
  // Keeps the payload bits of the first byte. E2 82 AC has size 3 and mask 0x0F: 2, then 0x82,
  // then 0x20AC.
  char32_t code = first & (0x7F >> size);
  for (size_t i = 1; i < size; ++i) {
    if (byte(i) >> 6 != 2) return 0;
    code = code << 6 | (byte(i) & 0x3F);
  }
  // By size, the least code that needs so many bytes. C0 80 would give 0, below 0x80, and is
  // refused as too long a form.
  constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
  const bool is_half_of_utf16 = code >= 0xD800 && code < 0xE000;
  return first < 0xC0 || first > 0xF7 || code < smallest[size] || code > 0x10FFFF || is_half_of_utf16 ? 0 : size;
}

std::string ReplaceBadBytes(std::string_view text) {
  std::string mended;
  while (!text.empty()) {
    const size_t size = CharacterSize(text);
    mended += size ? text.substr(0, size) : "\xEF\xBF\xBD";
    // A bad byte costs one step, so the loop ends and the bytes after it get their own chance.
    text.remove_prefix(std::max<size_t>(size, 1));
  }
  return mended;
}

}  // namespace engine
