#pragma once

#include <string>

#include "engine/math/math.h"

namespace engine {

/// How a text is set. Sizes are in units of what shows it.
struct TextStyle {
  std::string font;  // a family's name; empty for the client's own
  float size = 14;
  bool bold = false, italic = false;

  Vector2 align{0, 1};  // where it stands in room that is left over: (0, 0) is the lower left, (1, 1) the upper right
  float line_spacing = 1;  // from line to line, in the font's own

  bool rich = true;  // <color=red>, <color=#RRGGBB>, <size=20>, <b> and <i> are mark-up
  bool wrap = true;  // lines end at the edge of the box; else they run across it
  bool cut = true;   // lines that don't fit into the box are left out; else they run across it

  bool best_fit = false;  // the largest size at which all of it fits takes the place of `size`
  float least_size = 10, largest_size = 40;

  bool operator==(const TextStyle&) const = default;
};

}  // namespace engine
