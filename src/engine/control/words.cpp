/*
 * Splits a command line into words once, on construction, and remembers which were quoted. The
 * other methods read these words by index, as a number, a joined text or a typed value.
 */
#include "engine/control/words.h"

#include <charconv>

#include "engine/data/json.h"
#include "engine/type/type_of.h"

namespace engine {

Words::Words(std::string_view line) {
  for (size_t at = 0; (at = line.find_first_not_of(" \t\r", at)) != line.npos;) {
    Word& word = words_.emplace_back();
    if (line[at] != '"') {
      size_t end = std::min(line.find_first_of(" \t\r", at), line.size());
      word.text = line.substr(at, end - at);
      at = end;
      continue;
    }
    word.is_quoted = true;
    for (++at; at < line.size() && line[at] != '"'; ++at) {
      // Only a backslash before a quote is dropped; any other, as in "C:\dir", stays in the text.
      if (line.substr(at).starts_with("\\\"")) ++at;
      word.text += line[at];
    }
    // This also steps over the closing quote, so what follows it directly starts a new word: "a"b
    // gives two.
    if (at++ == line.size()) throw BadValue("a quote isn't closed");
  }
}

float Words::Number(size_t index) const {
  const std::string& text = (*this)[index];
  float number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number))
    throw BadValue("\"" + text + "\" is no number");
  return number;
}

float Words::Number(size_t index, float otherwise) const { return index < Count() ? Number(index) : otherwise; }

std::string Words::From(size_t index) const {
  std::string text;
  for (size_t i = index; i < words_.size(); ++i) text += (i > index ? " " : "") + words_[i].text;
  return text;
}

Value Words::AsValue(size_t index) const {
  const Word& word = words_.at(index);
  // Quotes keep "12" and "none" from being read as a number or as nothing.
  if (word.is_quoted) return word.text;
  if (word.text == "none") return {};
  try {
    return ToValue(ParseJson(word.text));
  } catch (const BadJson&) {
    return word.text;
  }
}

}  // namespace engine
