/*
 * Fills the numbered items of a text with arguments of many types. A FormatArgument holds numbers
 * by value, but texts, DateTimes and other Values by view or pointer, so what it was made from has
 * to outlive it. FormatList finds the braces, Item reads what stands between them and pads the
 * result, and Print chooses how to print by the type held.
 */
#include "engine/data/format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/number_text.h"
#include "engine/data/date_time.h"
#include "engine/type/type.h"

namespace engine {

FormatArgument::FormatArgument(const Value& value) {
  constexpr double kExact = 1ll << 53;
  if (const std::string* text = value.If<std::string>()) {
    content_ = *text;
  } else if (const double* number = value.If<double>()) {
    content_ = *number;
    // Whole numbers up to 2^53 are printed as integers, so X2 works on them too. Infinity and NaN
    // fail this test and stay double.
    if (*number == std::trunc(*number) && std::abs(*number) <= kExact) content_ = static_cast<int64_t>(*number);
  } else if (const int64_t* integer = value.If<int64_t>()) {
    content_ = *integer;
  } else if (const uint64_t* large = value.If<uint64_t>()) {
    content_ = *large;
  } else if (!value.IsNone()) {
    content_ = &value;
  }
}

void FormatArgument::NameConstant(const Type& enumeration) {
  // content_ has to hold an int64_t here, as the constructor for enumerations leaves it; otherwise
  // std::get throws.
  const Value number(static_cast<double>(std::get<int64_t>(content_)));
  auto found = std::ranges::find(enumeration.Constants(), number, &std::pair<std::string, Value>::second);
  if (found != enumeration.Constants().end()) content_ = std::string_view(found->first);
}

static std::string Hexadecimal(uint64_t number, std::string_view format) {
  char digits[16];
  std::string text(digits, std::to_chars(digits, std::end(digits), number, 16).ptr);
  if (format[0] == 'X') std::ranges::transform(text, text.begin(), [](char c) { return std::toupper(c); });
  size_t wanted = 0;
  std::from_chars(format.data() + 1, format.data() + format.size(), wanted);
  return std::string(std::max(std::min<size_t>(wanted, 99), text.size()) - text.size(), '0') + text;
}

namespace {

struct Print {
  std::string_view format;

  std::string operator()(std::string_view text) const { return std::string(text); }
  std::string operator()(const DateTime* time) const { return format.empty() ? time->ToText() : time->ToText(format); }
  std::string operator()(const Value* value) const { return value->ToText(); }
  std::string operator()(std::integral auto number) const {
    if (format.empty()) return std::to_string(number);
    // A negative number becomes its 64-bit two's complement, so -1 gives sixteen F's even with X2.
    if (format[0] == 'X' || format[0] == 'x') return Hexadecimal(number, format);
    return Decimal(number).ToText(format);
  }
  std::string operator()(std::floating_point auto number) const { return NumberText(number, format); }
};

/// What stands between two braces.
struct Item {
  size_t argument = 0;
  int width = 0;  // negative: the text stands to the left
  std::string_view format;

  bool Read(std::string_view text) {
    // The colon is looked for first, so that the comma in "0:#,#" isn't taken for the start of a
    // width.
    const size_t colon = std::min(text.find(':'), text.size());
    if (colon < text.size()) format = text.substr(colon + 1);
    const char* end = text.data() + colon;
    const char* comma = std::find(text.data(), end, ',');
    return ReadNumber(text.data(), comma, argument) && (comma == end || ReadNumber(comma + 1, end, width));
  }

  std::string Pad(std::string text) const {
    constexpr int kWidest = 1000;
    // UTF-8 bytes of the form 10xxxxxx continue a character and aren't counted: "é" has two bytes
    // but counts as one, so a width of 3 adds two spaces.
    const auto characters = std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; });
    const auto missing = std::abs(std::clamp(width, -kWidest, kWidest)) - characters;
    if (missing > 0) text.insert(width < 0 ? text.size() : 0, missing, ' ');
    return text;
  }

 private:
  static bool ReadNumber(const char* begin, const char* end, auto& number) {
    auto [rest, error] = std::from_chars(begin, end, number);
    return error == std::errc() && rest == end;
  }
};

}  // namespace

std::string FormatArgument::ToText(std::string_view format) const { return std::visit(Print{format}, content_); }

std::string FormatList(std::string_view text, std::span<const FormatArgument> arguments, std::string* problem) {
  if (arguments.empty()) return std::string(text);
  std::string result;
  for (size_t brace; (brace = text.find_first_of("{}")) != text.npos;) {
    result += text.substr(0, brace);
    text.remove_prefix(brace);
    const size_t end = text.find('}');
    Item item;
    // Doubled braces have to be tested before items: in "{{0}}" the first pair is used up before
    // the 0 could be read as an item, and "{0}" comes out.
    if (text.size() > 1 && text[1] == text[0]) {
      result += text[0];
      text.remove_prefix(2);
    } else if (end != 0 && end != text.npos && item.Read(text.substr(1, end - 1)) && item.argument < arguments.size()) {
      result += item.Pad(arguments[item.argument].ToText(item.format));
      text.remove_prefix(end + 1);
    } else {
      if (problem && problem->empty())
        *problem = "can't be filled: " + std::string(text.substr(0, std::min<size_t>(end, 20) + 1));
      // Only the brace is passed over. The rest of the unfilled item is searched like other text,
      // so in "{x{0}}" the inner item is still filled.
      result += text[0];
      text.remove_prefix(1);
    }
  }
  return result.append(text);
}

}  // namespace engine
