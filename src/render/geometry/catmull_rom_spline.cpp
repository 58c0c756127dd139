/*
 * Moves a position along a spline at a given speed. segment_ and part_ say where it is, and
 * UpdateCurveAtSpeed advances them by turning a distance into a step of the parameter.
 */
#include "render/geometry/catmull_rom_spline.h"

#include <stdexcept>
#include <utility>

#include "render/geometry/curves.h"

namespace pelm {

using engine::Vector3;

CatmullRomSpline::CatmullRomSpline(std::vector<Vector3> points, std::function<void()> completed)
    : points_(std::move(points)), completed_(std::move(completed)) {
  if (points_.size() < 4) throw std::invalid_argument("Null or not enough control points.");
}

Vector3 CatmullRomSpline::Position() const {
  // The segment runs from point[1] to point[2]; the outer two only shape it, which is why at least
  // four points are needed.
  const Vector3* point = &points_[segment_ - 1];
  return CatmullRom(point[0], point[1], point[2], point[3], part_);
}

// Twice the derivative by part_, which saves the factor 1/2 of the Catmull-Rom formula.
Vector3 CatmullRomSpline::DoubleTangent() const {
  const Vector3 *p = &points_[segment_ - 1], a = p[0], b = p[1], c = p[2], d = p[3];
  const float t = part_;
  return (c - a) + 2.0f * (2.0f * a - 5.0f * b + 4.0f * c - d) * t + 3.0f * (3.0f * (b - c) + d - a) * t * t;
}

Vector3 CatmullRomSpline::UpdateCurveAtSpeed(float seconds, float speed) {
  const float length = glm::length(DoubleTangent());
  if (!std::isfinite(length)) return points_[points_.size() - 2];
  // The 2 makes up for the doubled tangent: with length 4, speed 1 and 0.5 seconds, part_ grows by
  // 0.25. The lower bound avoids a division by zero where points coincide.
  part_ += 2 * speed * seconds / std::max(length, 0.00001f);
  while (part_ >= 1) {
    // With 5 points the segments are 1 and 2, and 2 + 3 >= 5 ends it there.
    if (segment_ + 3 >= points_.size()) {  // the end, unless points are added
      part_ = 1;
      if (auto completed = std::exchange(completed_, nullptr)) completed();
      break;
    }
    part_ -= 1;
    ++segment_;
  }
  return Position();
}

}  // namespace pelm
