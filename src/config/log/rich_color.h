#pragma once

#include <string>
#include <string_view>

namespace pelm {

/// The colours that rich texts know by name.
enum class ColorEnum {
  aqua,
  black,
  blue,
  brown,
  cyan,
  darkblue,
  fuchsia,
  green,
  grey,
  lightblue,
  lime,
  magenta,
  maroon,
  navy,
  olive,
  orange,
  purple,
  red,
  silver,
  teal,
  white,
  yellow
};

/// The text in mark-up: "<color=red>text</color>".
std::string AddColorRichText(std::string_view text, ColorEnum color);

}  // namespace pelm
