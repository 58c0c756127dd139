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

}  // namespace engine
