#pragma once

#include <algorithm>

namespace engine {

/// A part of a picture in whole pixels, from the lower left corner up to and without the upper right one.
struct Region {
  int left = 0, bottom = 0, right = 0, top = 0;
  bool operator==(const Region&) const = default;

  int Width() const { return right - left; }
  int Height() const { return top - bottom; }
  bool IsEmpty() const { return left >= right || bottom >= top; }

  Region Grown(int margin) const { return {left - margin, bottom - margin, right + margin, top + margin}; }
  /// What both cover.
  Region And(const Region& other) const {
    return {std::max(left, other.left), std::max(bottom, other.bottom), std::min(right, other.right),
            std::min(top, other.top)};
  }
  /// The smallest around both.
  Region With(const Region& other) const {
    if (IsEmpty()) return other;
    if (other.IsEmpty()) return *this;
    return {std::min(left, other.left), std::min(bottom, other.bottom), std::max(right, other.right),
            std::max(top, other.top)};
  }
};

}  // namespace engine
