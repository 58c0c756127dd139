#pragma once

#include <charconv>
#include <cmath>
#include <concepts>
#include <iterator>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/text.h"

namespace engine {

/// A finite number as it is written. It is made from the shortest text that gives the number back, and so it is rounded
/// as a person would round what they see: 2.675 to 2.68.
class Decimal {
 public:
  template <class T>
  explicit Decimal(T number) {
    char text[40];
    Read({text, std::to_chars(text, std::end(text), number).ptr});
  }

  /// 12, 0.1, 1E+20.
  std::string ToText() const;
  /// By a format such as "0.00", "N0" or "P0": see Format in "engine/data/format.h".
  std::string ToText(std::string_view format) const;

 private:
  void Read(std::string_view text);
  void Trim();
  Decimal Rounded(int places) const;                                            // halves away from zero
  std::string Plain(int whole_digits, int places, bool grouped = false) const;  // at least so many of each
  std::string ByPattern(std::string_view pattern) const;

  // The number is 0.digits times 10 to the power of `point`. The digits neither begin nor end with 0; zero has none.
  bool is_negative_ = false;
  std::string digits_;
  int point_ = 0;
};

/// A number as people read it, perhaps by a format such as "0.00".
template <std::floating_point T>
std::string NumberText(T number, std::string_view format = {}) {
  if (std::isnan(number)) return "NaN";
  if (std::isinf(number)) return number < 0 ? "-Infinity" : "Infinity";
  return Decimal(number).ToText(format);
}

/// The whole number that a text is, perhaps with a sign and with blanks around it. Empty if it is anything else, or if
/// it is too large for a T.
template <class T = int>
std::optional<T> ParseInteger(std::string_view text) {
  text = Trim(text);
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  T number{};
  const char* end = text.data() + text.size();
  const auto [rest, error] = std::from_chars(text.data(), end, number);
  if (error != std::errc() || rest != end) return {};
  return number;
}

}  // namespace engine
