#pragma once

#include "engine/math/math.h"

namespace engine {

/// A value that changes evenly over a triangle.
struct Slope {
  float start = 0, dx = 0, dy = 0;
  float At(float x, float y) const { return start + x * dx + y * dy; }
};

/// Gives the slope of a value from what it is at the corners.
class TriangleSlopes {
 public:
  TriangleSlopes(Vector2 a, Vector2 b, Vector2 c) : a_(a), to_b_(b - a), to_c_(c - a) {}

  float Area() const { return to_b_.x * to_c_.y - to_c_.x * to_b_.y; }  // doubled, and positive if seen from behind
  Slope operator()(float at_a, float at_b, float at_c) const {
    float up_b = at_b - at_a, up_c = at_c - at_a, area = Area();
    float dx = (up_b * to_c_.y - up_c * to_b_.y) / area;
    float dy = (up_c * to_b_.x - up_b * to_c_.x) / area;
    return {at_a - a_.x * dx - a_.y * dy, dx, dy};
  }

 private:
  Vector2 a_, to_b_, to_c_;
};

}  // namespace engine
