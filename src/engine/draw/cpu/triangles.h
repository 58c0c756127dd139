#pragma once

#include <algorithm>
#include <array>
#include <span>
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

/// Targets are painted tile by tile. What is needed for a tile is small enough to stay in the cache of a core.
struct Tile {
  static constexpr int kWidth = 128, kHeight = 128;
  static constexpr int kMargin = 1;  // pixels around it that have a say in smooth edges
  int column, row;
  Region Pixels() const { return {column * kWidth, row * kHeight, (column + 1) * kWidth, (row + 1) * kHeight}; }
  /// The tiles that a region touches. The result counts tiles, not pixels.
  static Region Around(const Region& pixels) {
    if (pixels.IsEmpty()) return {};
    return {pixels.left / kWidth, pixels.bottom / kHeight, (pixels.right - 1) / kWidth + 1,
            (pixels.top - 1) / kHeight + 1};
  }
};

/// An item as it lies in the target, ready to be filled with pixels.
struct Triangles {
  struct Point {
    float x, y, depth, w;  // w is one divided by the distance
    float u, v;
    Pixel color;
    bool operator==(const Point&) const = default;
  };
  std::vector<Point> points;

  struct Triangle {
    std::array<int, 3> corners;  // places in `points`
    Region bounds;               // the smallest around its pixels
    bool is_solid;               // nothing can be seen through it
    bool is_seen_from_behind;
    bool is_rectangle = false;  // an upright one of one color, with its other half
  };
  std::vector<Triangle> all;

  explicit Triangles(const Item& item);

  struct Corners {
    const Point &a, &b, &c;
  };
  Corners CornersOf(const Triangle& triangle) const {
    return {points[triangle.corners[0]], points[triangle.corners[1]], points[triangle.corners[2]]};
  }
  /// The triangles that may touch a tile or its margin, in their order: places in `all`.
  std::span<const int> In(const Tile& tile) const;

 private:
  void SortIntoTiles(int margin);
  Region tiles_;             // all that the triangles touch
  std::vector<int> sorted_;  // the triangles of the first tile, then those of the next
  std::vector<int> ends_;    // for each tile, where its triangles end in that list
};

}  // namespace engine
