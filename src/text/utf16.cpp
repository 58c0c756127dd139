/*
 * Converts text between UTF-8 and UTF-16, one character at a time. Each function decodes a
 * character to its code point, puts U+FFFD where it finds an error, and writes the result in the
 * other encoding. Bad input neither throws nor stops the conversion.
 */
#include "text/utf16.h"

namespace pelm {

static constexpr char32_t kUnreadable = 0xFFFD;

std::u16string ToUtf16(std::string_view utf8) {
  std::u16string result;
  for (size_t i = 0; i < utf8.size();) {
    const auto first = static_cast<unsigned char>(utf8[i++]);
    // How many bytes follow; -1 for one that can't begin a character, such as 0x80 or 0xC0.
    const int more = first < 0x80                    ? 0
                     : first >= 0xC2 && first < 0xE0 ? 1
                     : first >= 0xE0 && first < 0xF0 ? 2
                     : first >= 0xF0 && first < 0xF5 ? 3
                                                     : -1;
    char32_t character = more < 0 ? kUnreadable : more == 0 ? first : first & (0x3F >> more);
    for (int k = 0; k < more; ++k) {
      // The byte that doesn't fit is left for the next round: C3 41 gives U+FFFD, then 'A'.
      if (i == utf8.size() || (utf8[i] & 0xC0) != 0x80) {
        character = kUnreadable;
        break;
      }
      character = character << 6 | (utf8[i++] & 0x3F);
    }
    if (character > 0x10FFFF) character = kUnreadable;
    if (character < 0x10000) {
      result += static_cast<char16_t>(character);
    } else {
      // U+1F600 becomes D83D DE00.
      result += static_cast<char16_t>(0xD800 + ((character - 0x10000) >> 10));
      result += static_cast<char16_t>(0xDC00 + (character & 0x3FF));
    }
  }
  return result;
}

std::string ToUtf8(std::u16string_view utf16) {
  std::string result;
  for (size_t i = 0; i < utf16.size(); ++i) {
    char32_t character = utf16[i];
    const bool is_high = character >= 0xD800 && character < 0xDC00;
    if (is_high && i + 1 < utf16.size() && utf16[i + 1] >= 0xDC00 && utf16[i + 1] < 0xE000) {
      // ++i steps over the low half, now used up.
      character = 0x10000 + ((character - 0xD800) << 10) + (utf16[++i] - 0xDC00);
    } else if (character >= 0xD800 && character < 0xE000) {
      character = kUnreadable;
    }
    const int more = character < 0x80 ? 0 : character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    static constexpr unsigned char marks[] = {0, 0xC0, 0xE0, 0xF0};
    // U+20AC has more = 2 and becomes E2 82 AC.
    result += static_cast<char>(marks[more] | character >> (6 * more));
    for (int k = more - 1; k >= 0; --k) result += static_cast<char>(0x80 | (character >> (6 * k) & 0x3F));
  }
  return result;
}

}  // namespace pelm
