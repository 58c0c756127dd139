/*
 * Finds the least alpha in each block of 8 by 8 pixels and turns that into running counts of
 * blocks that aren't fully opaque. Four of these counts then answer for a whole rectangle without
 * a look at its pixels.
 */
#include "engine/material/opacity.h"

#include <algorithm>
#include <cmath>

namespace engine {

static constexpr int kBlock = 8;

Opacity::Opacity(std::span<const Pixel> pixels, int width, int height)
    : columns_((width + kBlock - 1) / kBlock),
      rows_((height + kBlock - 1) / kBlock),
      see_through_(static_cast<size_t>(columns_ + 1) * (rows_ + 1)) {
  std::vector<uint8_t> least(columns_);
  for (int row = 0; row < rows_; ++row) {
    std::ranges::fill(least, uint8_t{255});
    for (int y = row * kBlock; y < std::min(height, (row + 1) * kBlock); ++y) {
      for (int x = 0; x < width; ++x) {
        uint8_t& block = least[x / kBlock];
        block = std::min(block, pixels[static_cast<size_t>(y) * width + x].a);
      }
    }
    int in_row = 0;
    for (int column = 0; column < columns_; ++column) {
      in_row += least[column] < 255;
      // Row 0 and column 0 stay zero, so the sums need no special case at the edge.
      see_through_[static_cast<size_t>(row + 1) * (columns_ + 1) + column + 1] = CountBefore(column + 1, row) + in_row;
    }
  }
}

bool Opacity::IsOpaque(const Rect& part) const {
  auto block = [](float pixel, int most) { return static_cast<int>(std::clamp<float>(pixel / kBlock, 0, most)); };
  if (std::isnan(part.x + part.y + part.Right() + part.Top())) return false;  // it lies nowhere
  // Blocks that are touched count whole: pixels 3 to 9 give left 0 and right 2, which are blocks 0
  // and 1. One transparent pixel nearby can thus make an opaque part fail.
  int left = block(part.x, columns_), right = block(std::ceil(part.Right()) + kBlock - 1, columns_);
  int bottom = block(part.y, rows_), top = block(std::ceil(part.Top()) + kBlock - 1, rows_);
  return CountBefore(right, top) - CountBefore(left, top) - CountBefore(right, bottom) + CountBefore(left, bottom) == 0;
}

}  // namespace engine
