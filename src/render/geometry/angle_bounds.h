#pragma once

namespace pelm {

/// A range of angles in degrees that can be moved as a whole.
class AngleBounds {
 public:
  AngleBounds(float min, float max) : min_(min), extents_((max - min) / 2) {}

  float Min() const { return min_; }
  float Max() const { return min_ + 2 * extents_; }
  float Extents() const { return extents_; }
  void SetMin(float min) { min_ = min; }  // keeps the size

 private:
  float min_, extents_;
};

}  // namespace pelm
