/*
 * Keeps a curve as a list of child objects and finds the place after a given part of its length.
 * Segments joins neighbouring points and measures each piece, GetPointAt walks along these
 * lengths, and Segment::At gives the point within a piece. All of this is worked out anew at each
 * call, so points may be moved or destroyed in between. Measuring happens in the curve's own
 * space, and only the result is turned into world space.
 */
#include "render/geometry/bezier_curve.h"

#include "engine/data/format.h"
#include "engine/object/scene_object.h"
#include "render/geometry/curves.h"

namespace pelm {

using engine::Vector3;

Vector3 BezierPoint::localPosition() const { return object().LocalPosition(); }

void BezierPoint::SetLocalPosition(Vector3 position) { object().SetLocalPosition(position); }

void BezierPoint::SetHandle1(Vector3 handle) {
  handle1 = handle;
  handle2 = -handle;
}

BezierPoint& BezierCurve::AddPointAt(Vector3 position, bool local) {
  // The name comes from the count before the new point is added, so the first is Point_00.
  engine::SceneObject& child = object().AddChild(engine::Format("Point_{0:00}", pointCount()));
  if (local)
    child.SetLocalPosition(position);
  else
    child.SetPosition(position);
  BezierPoint& point = child.Add<BezierPoint>();
  points_.push_back(point);
  return point;
}

BezierPoint* BezierCurve::Item(int index) const {
  return index >= 0 && index < pointCount() ? points_[index].Get() : nullptr;
}

void BezierCurve::ClearPoint() {
  // The list is emptied before the objects go, so the curve never holds points that are being
  // destroyed. Those that are gone already are null here.
  for (const auto& point : std::exchange(points_, {})) {
    if (point) point->object().Destroy();
  }
}

struct BezierCurve::Segment {
  const BezierPoint *from, *to;
  float length;

  /// In the curve's own space. Without handles it is a straight line.
  static Vector3 At(const BezierPoint& from, const BezierPoint& to, float t) {
    const Vector3 a = from.localPosition(), d = to.localPosition();
    // Handles are offsets from their own point, so they are added to it to get the control points.
    const Vector3 b = a + from.handle2, c = d + to.handle1;
    const bool has_first = from.handle2 != engine::kZero, has_second = to.handle1 != engine::kZero;
    // Two handles give a cubic curve with four control points, one gives a quadratic curve with
    // three, and none gives the line.
    if (has_first && has_second) return Bezier(a, b, c, d, t);
    if (has_first || has_second) return Bezier(a, has_first ? b : c, d, t);
    return a + (d - a) * t;
  }
};

std::vector<BezierCurve::Segment> BezierCurve::Segments() const {
  // The sum of 16 straight steps is at most as long as the real curve, and comes close to it.
  constexpr int kSteps = 16;  // that the length is summed up from
  std::vector<Segment> segments;
  const int count = pointCount();
  // Four points give three segments when open. When closed there is a fourth, from index 3 to (3 +
  // 1) % 4 = 0.
  for (int i = 0; i + (closed ? 0 : 1) < count; ++i) {
    const BezierPoint *from = Item(i), *to = Item((i + 1) % count);
    // A destroyed point takes the segments on both its sides with it, which leaves a gap in the
    // curve.
    if (!from || !to) continue;
    Segment& segment = segments.emplace_back(from, to, 0.0f);
    Vector3 last = from->localPosition();
    for (int step = 1; step <= kSteps; ++step) {
      const Vector3 next = Segment::At(*from, *to, static_cast<float>(step) / kSteps);
      segment.length += glm::distance(last, next);
      last = next;
    }
  }
  return segments;
}

// With segments of length 2 and 6, a part of 0.5 means 4 along the curve: the first segment uses
// up 2, and the other 2 of 6 give t = 1/3 in the second. Within a segment t is the curve's
// parameter, so there the distance is only roughly even.
BezierCurve::Place BezierCurve::GetPointAt(float part) const {
  const BezierPoint *first = Item(0), *last = closed ? first : lastPt();
  if (!first || !last) throw engine::NoObject("a curve without points has no place on it");
  if (part <= 0) return {first->object().Position(), first->_direction};
  if (part >= 1) return {last->object().Position(), last->_direction};

  const std::vector<Segment> segments = Segments();
  float rest = 0;
  for (const Segment& segment : segments) rest += segment.length * part;
  for (const Segment& segment : segments) {
    // The strict comparison also skips segments of length 0, so the division below is never by
    // zero.
    if (rest < segment.length) {
      const float t = rest / segment.length;
      return {object().ToWorld(Segment::At(*segment.from, *segment.to, t)),
              engine::Lerp(segment.from->_direction, segment.to->_direction, t)};
    }
    rest -= segment.length;
  }
  // Reached when there are no segments or rounding leaves a little rest after the last one.
  return {last->object().Position(), last->_direction};
}

void BezierPoint::Describe(engine::TypeOf<BezierPoint>& type) {
  type.Computed("localPosition", &BezierPoint::localPosition, &BezierPoint::SetLocalPosition)
      .Field<&BezierPoint::handle1>()
      .Field<&BezierPoint::handle2>()
      .Field<&BezierPoint::_direction>();
}

void BezierCurve::Describe(engine::TypeOf<BezierCurve>& type) {
  type.Field<&BezierCurve::closed>()
      .Field<&BezierCurve::drawColor>()
      .Field("points", &BezierCurve::points_)
      .Computed("pointCount", &BezierCurve::pointCount);
}

}  // namespace pelm
