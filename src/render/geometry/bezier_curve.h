#pragma once

#include <string>
#include <vector>

#include "engine/math/math.h"
#include "engine/object/component.h"

namespace pelm {

class BezierCurve;

/// A point of a BezierCurve, on an object of its own below the curve. Its handles pull the curve towards them.
class BezierPoint : public engine::Component {
 public:
  engine::Vector3 localPosition() const;
  void SetLocalPosition(engine::Vector3 position);

  engine::Vector3 handle1{0, 0, 0};         // on the way to it, from the point
  engine::Vector3 handle2{0, 0, 0};         // on the way on
  void SetHandle1(engine::Vector3 handle);  // the second becomes its mirror image, so that the curve has no corner
  engine::Vector3 _direction{0, 0, 0};      // a look along the curve, blended between the points

  static void Describe(engine::TypeOf<BezierPoint>& type);
};

/// A curve through points that can be moved one by one.
class BezierCurve : public engine::Component {
 public:
  bool closed = false;  // goes on from the last point to the first
  engine::Color drawColor;

  BezierPoint& AddPointAt(engine::Vector3 position, bool local = false);
  int pointCount() const { return static_cast<int>(points_.size()); }
  BezierPoint* Item(int index) const;  // null outside
  BezierPoint* lastPt() const { return Item(pointCount() - 1); }
  void ClearPoint();

  struct Place {
    engine::Vector3 position, direction;
  };
  /// After a part of its length, 0 to 1. In the world.
  Place GetPointAt(float part) const;

  static void Describe(engine::TypeOf<BezierCurve>& type);

 private:
  struct Segment;
  std::vector<Segment> Segments() const;

  std::vector<engine::Ref<BezierPoint>> points_;
};

}  // namespace pelm
