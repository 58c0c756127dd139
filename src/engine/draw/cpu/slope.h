#pragma once

#include "engine/math/math.h"

namespace engine {

/// A value that changes evenly over a triangle: a number, or several at once.
template <class T>
struct SlopeOf {
  T start{}, dx{}, dy{};
  T At(float x, float y) const { return start + x * dx + y * dy; }
};
using Slope = SlopeOf<float>;

/// Computes the slope of a value from what it is at the corners.
class TriangleSlopes {
 public:
  TriangleSlopes(Vector2 a, Vector2 b, Vector2 c)
      : a_(a), to_b_(b - a), to_c_(c - a), area_(to_b_.x * to_c_.y - to_c_.x * to_b_.y), per_area_(1 / area_) {}

  float Area() const { return area_; }  // doubled, and positive if seen from behind
  template <class T>
  SlopeOf<T> operator()(T at_a, T at_b, T at_c) const {
    const T up_b = at_b - at_a, up_c = at_c - at_a;
    const T dx = (up_b * to_c_.y - up_c * to_b_.y) * per_area_;
    const T dy = (up_c * to_b_.x - up_b * to_c_.x) * per_area_;
    return {at_a - a_.x * dx - a_.y * dy, dx, dy};
  }

 private:
  Vector2 a_, to_b_, to_c_;
  float area_, per_area_;
};

}  // namespace engine
