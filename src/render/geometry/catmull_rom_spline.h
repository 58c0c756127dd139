#pragma once

#include <functional>
#include <vector>

#include "engine/math/math.h"

namespace pelm {

/// A smooth way through points, from the second to the last but one. Points can be added while one is under way.
class CatmullRomSpline {
 public:
  /// Throws std::invalid_argument for less than four points.
  explicit CatmullRomSpline(std::vector<engine::Vector3> points, std::function<void()> completed = {});

  void AddVector(engine::Vector3 point) { points_.push_back(point); }

  /// Goes on for `seconds` at a speed in units a second, and returns the place reached by then.
  engine::Vector3 UpdateCurveAtSpeed(float seconds, float speed);

 private:
  engine::Vector3 Position() const;
  engine::Vector3 DoubleTangent() const;

  std::vector<engine::Vector3> points_;
  std::function<void()> completed_;
  size_t segment_ = 1;  // begins at this point
  float part_ = 0;      // of the segment, 0 to 1
};

}  // namespace pelm
