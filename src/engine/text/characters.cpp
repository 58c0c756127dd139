#include "engine/text/characters.h"

#include <pango/pango.h>

#include <algorithm>
#include <vector>

#include "engine/text/rich_text.h"

namespace engine {

/// All places between two characters, with the text's beginning and end.
static std::vector<size_t> Borders(const std::string& text) {
  std::vector<size_t> borders;
  if (!IsUtf8(text)) {
    for (size_t i = 0; i <= text.size(); ++i) {
      if ((text[i] & 0xC0) != 0x80) borders.push_back(i);
    }
    return borders;
  }
  const char* at = text.c_str();
  std::vector<PangoLogAttr> attributes(g_utf8_strlen(at, -1) + 1);
  pango_get_log_attrs(at, static_cast<int>(text.size()), -1, pango_language_get_default(), attributes.data(),
                      static_cast<int>(attributes.size()));
  for (const PangoLogAttr& attribute : attributes) {
    if (attribute.is_cursor_position) borders.push_back(at - text.c_str());
    at = g_utf8_next_char(at);
  }
  return borders;
}

size_t CharacterBefore(const std::string& text, size_t place) {
  const std::vector<size_t> borders = Borders(text);
  const auto here = std::ranges::lower_bound(borders, place);
  return here == borders.begin() ? 0 : here[-1];
}

size_t CharacterAfter(const std::string& text, size_t place) {
  const std::vector<size_t> borders = Borders(text);
  const auto next = std::ranges::upper_bound(borders, place);
  return next == borders.end() ? text.size() : *next;
}

/// Whether the signs of a character are typed one by one, as the vowels and tones of Thai are. Its first sign tells.
static bool IsTypedSignBySign(gunichar first) {
  switch (g_unichar_get_script(first)) {
    case G_UNICODE_SCRIPT_COMMON:  // flags, faces, digits, the ends of lines
    case G_UNICODE_SCRIPT_LATIN:
    case G_UNICODE_SCRIPT_GREEK:
    case G_UNICODE_SCRIPT_CYRILLIC:
    case G_UNICODE_SCRIPT_HAN:
    case G_UNICODE_SCRIPT_HIRAGANA:
    case G_UNICODE_SCRIPT_KATAKANA:
    case G_UNICODE_SCRIPT_HANGUL:
    case G_UNICODE_SCRIPT_UNKNOWN:  // it isn't UTF-8
      return false;
    default:
      return true;
  }
}

size_t ErasedBefore(const std::string& text, size_t place) {
  const size_t begin = CharacterBefore(text, place);
  const char* const character = text.c_str() + begin;
  const auto size = static_cast<gssize>(place - begin);
  if (size == 0 || !IsTypedSignBySign(g_utf8_get_char_validated(character, size))) return begin;
  return g_utf8_find_prev_char(character, character + size) - text.c_str();
}

}  // namespace engine
