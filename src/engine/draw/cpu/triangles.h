#pragma once

#include <vector>

#include "engine/draw/item.h"

namespace engine {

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
