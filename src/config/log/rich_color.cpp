/*
 * Wraps a text in a colour tag, with the name looked up by the enum's value.
 */
#include "config/log/rich_color.h"

#include "engine/data/format.h"

namespace pelm {

std::string AddColorRichText(std::string_view text, ColorEnum color) {
  static constexpr const char* names[] = {
      "aqua",    "black",  "blue", "brown", "cyan",   "darkblue", "fuchsia", "green",  "grey", "lightblue", "lime",
      "magenta", "maroon", "navy", "olive", "orange", "purple",   "red",     "silver", "teal", "white",     "yellow"};
  // This catches a missing name but not a wrong order, which must follow ColorEnum: red is 17.
  static_assert(std::size(names) == static_cast<size_t>(ColorEnum::yellow) + 1);
  return engine::Format("<color={0}>{1}</color>", names[static_cast<size_t>(color)], text);
}

}  // namespace pelm
