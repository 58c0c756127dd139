#include "engine/data/text_encoding.h"

#include <iconv.h>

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

}  // namespace engine
