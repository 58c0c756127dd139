/*
 * Turns a number's shortest text into decimal digits and the place of the point, and does all
 * rounding and layout on these instead of in binary. Read fills the fields and Trim brings them
 * into their one normal form. ToText chooses a layout by size or by format, and Plain writes the
 * digits out, with zeros where there are none. Rounded works on a copy.
 */
#include "engine/base/number_text.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>

namespace engine {

/// Reads "125", "-0.125" or "1.25e-07".
void Decimal::Read(std::string_view text) {
  is_negative_ = text.starts_with('-');
  size_t exponent = std::min(text.find('e'), text.size());
  std::string_view mantissa = text.substr(is_negative_, exponent - is_negative_);
  point_ = static_cast<int>(std::min(mantissa.find('.'), mantissa.size()));
  std::ranges::copy_if(mantissa, std::back_inserter(digits_), [](char c) { return c != '.'; });
  // The exponent moves the point: "1.25e-07" has the digits 125 and the point 1 - 7 = -6.
  if (exponent < text.size()) point_ += std::atoi(std::string(text.substr(exponent + 1)).c_str());
  Trim();
}

void Decimal::Trim() {
  // If there are only zeros, npos + 1 wraps around to 0 and no digits remain.
  digits_.resize(digits_.find_last_not_of('0') + 1);
  size_t zeros = std::min(digits_.find_first_not_of('0'), digits_.size());
  digits_.erase(0, zeros);
  point_ -= static_cast<int>(zeros);
  if (digits_.empty()) is_negative_ = false, point_ = 0;
}

Decimal Decimal::Rounded(int places) const {
  Decimal result = *this;
  // So many digits stay: 2.675 to two places keeps 1 + 2 = 3, and the 5 behind them makes 268 of
  // 267. With 0 kept the first digit still decides, so 0.5 becomes 1; below 0 the result is zero.
  int kept = std::max(point_ + places, -1);
  if (kept >= static_cast<int>(digits_.size())) return result;
  bool up = kept >= 0 && digits_[kept] >= '5';
  std::string& digits = result.digits_;
  digits.resize(std::max(kept, 0));
  if (up) {
    // Nines at the end would carry, so they go and the digit before them grows: 1.996 becomes 2.
    // If there were only nines, a 1 takes their place one power higher: 9.99 to one place becomes
    // 10.
    digits.resize(digits.find_last_not_of('9') + 1);
    if (digits.empty()) {
      digits = "1";
      ++result.point_;
    } else {
      ++digits.back();
    }
  }
  result.Trim();
  return result;
}

std::string Decimal::Plain(int whole_digits, int places, bool grouped) const {
  const int size = static_cast<int>(digits_.size());
  auto digit = [&](int place) {  // 0 is the first one behind the point
    int index = point_ + place;
    return index >= 0 && index < size ? digits_[index] : '0';
  };
  std::string text = is_negative_ ? "-" : "";
  for (int place = -std::max(point_, whole_digits); place < 0; ++place) {
    text += digit(place);
    if (grouped && place < -1 && (place + 1) % 3 == 0) text += ',';
  }
  // This is only a minimum. Plain cuts no digits off, so callers round first.
  places = std::max(places, size - point_);
  if (places > 0) text += '.';
  for (int place = 0; place < places; ++place) text += digit(place);
  return text;
}

std::string Decimal::ToText() const {
  const int exponent = point_ - 1;
  if (exponent >= -5 && exponent < 15) return Plain(1, 0);
  std::string text = (is_negative_ ? "-" : "") + digits_.substr(0, 1);
  if (digits_.size() > 1) text += "." + digits_.substr(1);
  text += exponent < 0 ? "E-" : "E+";
  if (std::abs(exponent) < 10) text += '0';
  return text + std::to_string(std::abs(exponent));
}

std::string Decimal::ToText(std::string_view format) const {
  if (format.empty()) return ToText();
  const std::string figures(format.substr(1));
  if (!std::isalpha(static_cast<unsigned char>(format[0])) || figures.size() > 2 ||
      figures.find_first_not_of("0123456789") != figures.npos) {
    return ByPattern(format);
  }
  const int wanted = std::atoi(figures.c_str());
  const int places = figures.empty() ? 2 : wanted;
  switch (std::toupper(format[0])) {
    case 'D':
      return Rounded(0).Plain(std::max(wanted, 1), 0);
    case 'F':
      return Rounded(places).Plain(1, places);
    case 'N':
      return Rounded(places).Plain(1, places, true);
    case 'P':
      return ByPattern((places ? "0." : "0") + std::string(places, '0') + " %");
    default:
      return ToText();
  }
}

std::string Decimal::ByPattern(std::string_view pattern) const {
  const size_t begin = pattern.find_first_of("0#.");
  const size_t end = pattern.find_last_of("0#") + 1;
  if (begin >= end) return std::string(pattern);
  const std::string_view digits = pattern.substr(begin, end - begin);
  const std::string_view whole = digits.substr(0, digits.find('.'));
  const std::string_view fraction = digits.substr(std::min(whole.size() + 1, digits.size()));
  const bool grouped = whole.find(',') != whole.npos;
  const int whole_digits = static_cast<int>(std::ranges::count(whole, '0'));
  // Zeros in the fraction must be shown, while its whole length limits the rounding: "0.0#" gives
  // one or two places.
  const int places = static_cast<int>(std::ranges::count(fraction, '0'));

  Decimal number = *this;
  // Moving the point by two multiplies by 100. Zero must keep its point at 0, or Plain would write
  // "00".
  if (pattern.find('%') != pattern.npos && !digits_.empty()) number.point_ += 2;
  number = number.Rounded(static_cast<int>(fraction.size()));
  return std::string(pattern.substr(0, begin)) + number.Plain(whole_digits, places, grouped) +
         std::string(pattern.substr(end));
}

}  // namespace engine
