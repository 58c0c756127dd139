#pragma once

#include <algorithm>
#include <vector>

#include "engine/draw/item.h"

namespace engine {

/// The first row or column whose middle lies behind an edge. Neighbours share an edge exactly, so no pixel is left out
/// or drawn twice.
inline int FirstBehind(float edge, int least, int most) {
  const float middle = std::clamp(edge - 0.5f, static_cast<float>(least), static_cast<float>(most));
  const int below = static_cast<int>(middle);  // pixels count from 0
  return below + (static_cast<float>(below) < middle);
}

/// An item as it lies in the target, ready to be filled with pixels.
struct Triangles {
  struct Point {
    float x, y, depth, w;  // w is one divided by the distance
    float u, v;
    Pixel color;
    bool operator==(const Point&) const = default;
  };
  struct Triangle {
    Point points[3];
    bool begins_rectangle = false;  // an upright one of one color, whose other half is the next
  };
  std::vector<Triangle> all;

  explicit Triangles(const Item& item);
};

}  // namespace engine
