#include "config/data/string_joiner.h"

#include <stdexcept>

namespace pelm {

int StringJoiner::Length() const {
  int length = 0;
  for (const char c : text_) {
    const auto byte = static_cast<unsigned char>(c);
    length += (byte & 0xC0) != 0x80;  // a new character,
    length += byte >= 0xF0;           // which takes two units
  }
  return length;
}

StringJoiner& StringJoiner::operator+(const engine::FormatArgument& thing) {
  text_ += thing.ToText("");
  return *this;
}

StringJoiner& StringJoiner::Replace(std::string_view old, std::string_view fresh, size_t start, size_t count) {
  if (old.empty()) throw std::invalid_argument("nothing was given to replace");
  if (start > text_.size() || (count != text_.npos && count > text_.size() - start)) {
    throw std::out_of_range("the text is shorter than the part to replace in");
  }
  std::string part = text_.substr(start, count);
  const size_t part_size = part.size();
  for (size_t at = 0; (at = part.find(old, at)) != part.npos; at += fresh.size()) part.replace(at, old.size(), fresh);
  text_.replace(start, part_size, part);
  return *this;
}

StringJoiner StringJoiner::ToLower() const {
  std::string lower = text_;
  for (char& c : lower) {
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
  }
  return lower;
}

}  // namespace pelm
