#pragma once

#include <cmath>
#include <functional>
#include <vector>

#include "engine/draw/cpu/slope.h"
#include "engine/draw/cpu/triangles.h"

namespace engine {

/// A solid triangle that may be seen.
struct Solid {
  const Item* item;
  const Triangles::Triangle* triangle;
  Slope depth;
  int32_t surface = -1;  // its number, once the triangle is seen somewhere
};

/// A straight line: where it crosses the rows of pixels, or the columns.
struct Border {
  float start = NAN, slope = 0;
  float At(float row) const { return start + slope * row; }
};

/// Makes the edges of solid triangles smooth.
///
/// A pixel shows the triangle that is seen in its middle, so edges come in steps. But we know where each of them really
/// runs: where two neighbours show different triangles, the border crosses the way from the middle of one to that of
/// the other, and cuts a piece off one of the two pixels. That one gets as much of the other's colour as the piece is
/// large.
///
/// Such a border is a corner, where two sides of a thing meet, or the nearer surface ends there, or both pass through
/// each other, as a house and the ground do.
class Edges {
 public:
  /// Takes what is seen in the pixels of a part, which are painted already: run by run from the left, and row by row
  /// from the lowest. Null is what was there before.
  void Add(const Solid* seen, int x, int y, int count, Pixel* pixels, int row_length);
  /// Mixes the pixels that were found, with all that has been painted over them since then. The next run begins anew.
  void Mix();
  /// The same, but only with those that will be painted over now, or whose neighbour will. The others wait: something
  /// that can be seen through may still come to lie over both.
  void MixBefore(const std::function<bool(const Pixel*)>& is_painted);

 private:
  struct Run {
    int end;
    const Solid* seen;
    Border corner;  // with the run before it, if that was needed
  };
  struct Edge {
    Pixel* pixel;
    const Pixel* beside;
    int part;  // of the pixel that gets the colour of the one beside it, in 1/256
    Pixel color{};
  };
  void FindBefore(Vector2 middle, Pixel* pixel);
  void FindBelow(const Solid* below, const Solid* seen, Vector2 middle, int count, Pixel* pixels, int row_length);
  template <int axis>
  void Find(const Solid* first, const Solid* second, Vector2 middle, Pixel* pixel, Pixel* next, Border& corner);

  int y_ = -1;
  std::vector<Run> row_, below_;
  size_t next_below_ = 0;  // the run below the next pixel
  std::vector<Edge> found_;
};

}  // namespace engine
