#pragma once

#include <span>
#include <vector>

#include "engine/material/texture.h"

namespace engine {

/// Says which parts of a picture are opaque, as far as blocks of a few pixels tell it.
class Opacity {
 public:
  Opacity(std::span<const Pixel> pixels, int width, int height);

  /// `part` is in pixels.
  bool IsOpaque(const Rect& part) const;

 private:
  int CountBefore(int column, int row) const {
    return see_through_[static_cast<size_t>(row) * (columns_ + 1) + column];
  }

  int columns_, rows_;
  std::vector<int> see_through_;  // blocks to the left of and below each corner
};

}  // namespace engine
