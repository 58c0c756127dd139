/*
 * Moves an object along a Bezier curve or a smooth path through points. In both, ApplyFactor turns
 * the factor into a part of the path from 0 to 1, and SetValue stores it and places the object. A
 * Bezier tween gets its points from SetPath, which must follow Begin because it depends on isUIRT.
 * A path tween prepares its points in OnStart, and moves nothing before that.
 */
#include "ui/tween/path_tweens.h"

#include "engine/ui/area.h"
#include "render/geometry/curves.h"
#include "script/ui/ui_manager.h"

namespace pelm {

using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

static void Put(SceneObject& object, Vector3 place, bool is_world) {
  if (is_world)
    object.SetPosition(place);
  else
    object.SetLocalPosition(place);
}

// ---- Bezier curves

uTweenBezier& uTweenBezier::Begin(SceneObject& object, bool is_ui_rt, float duration, float delay) {
  auto& tween = Renew<uTweenBezier>(object, duration, delay);
  // Written to the field and not through SetValue, which would move the object if a path were
  // already there.
  tween.value_ = tween.fromValue = 0;
  tween.toValue = 1;
  tween.target = object;
  tween.isUIRT = is_ui_rt;
  tween.SetOff();
  return tween;
}

void uTweenBezier::SetPath(std::vector<Vector3> points) {
  path_ = std::move(points);
  if (!isUIRT || path_.empty()) return;
  // Turns pixels into units of the interface: at a scale of 2, the pixel (300, 100) becomes (150,
  // 50).
  const float scale = UIManager::ScreenWidthScale();
  for (Vector3& point : path_) point /= scale > 0 ? scale : 1;  // there is none before the first frame
  engine::Area::On(object()).SetAnchoredPosition(path_.front());
}

Vector3 uTweenBezier::GetBezierPoint(float value) const {
  if (path_.size() < 3) throw std::logic_error("a Bezier curve needs three or four points: call SetPath first");
  // Four points make a cubic curve; any other number from three on makes a quadratic one from the
  // first three.
  return path_.size() == 4 ? Bezier(path_[0], path_[1], path_[2], path_[3], value)
                           : Bezier(path_[0], path_[1], path_[2], value);
}

void uTweenBezier::ApplyFactor(float factor, bool /*is_finished*/) {
  // The factor runs over the chosen part: from 0.25 to 0.75, a factor of 0.5 gives 0.5. Curves
  // that overshoot are held at the ends of the path.
  SetValue(std::clamp(fromValue + (toValue - fromValue) * factor, 0.0f, 1.0f));
}

void uTweenBezier::SetValue(float value) {
  value_ = value;
  // The value is kept even if nothing can move yet. Checking the points here keeps GetBezierPoint
  // from throwing in a tween that has no path.
  if (!target || path_.size() < 3) return;
  const Vector3 place = GetBezierPoint(value);
  if (isUIRT)
    engine::Area::On(object()).SetAnchoredPosition(place);
  else
    Put(*target, place, isWorld);
}

void uTweenBezier::OnStart() {
  if (!target) target = object();
}

// ---- Paths through points

std::vector<Vector3> uTweenPath::BuildCRSplinePath(std::vector<Vector3> points) {
  if (points.size() < 2) throw std::invalid_argument("a path needs two points");
  const size_t end = points.size();
  // A path is closed only if its first and last points are exactly equal. It then borrows the
  // neighbours across the joint, so that it passes through smoothly. An open one mirrors its
  // second point and its last but one: 0, 1, 3 gets -1 before and 5 after.
  const bool is_closed = points.front() == points.back();
  const Vector3 before = is_closed ? points[end - 2] : 2.0f * points[0] - points[1];
  const Vector3 after = is_closed ? points[1] : 2.0f * points[end - 1] - points[end - 2];
  // Both extra points are worked out before this, since inserting shifts the indices.
  points.insert(points.begin(), before);
  points.push_back(after);
  return points;
}

Vector3 uTweenPath::CRSpline(const std::vector<Vector3>& points, float value) {
  if (points.size() < 4) throw std::invalid_argument("a path of this kind needs four points");
  // The outer two points only shape the curve, so 5 points make 2 stretches. A value of 0.75 is
  // then 1.5 stretches: half of the second, between the third and fourth points.
  const int stretches = static_cast<int>(points.size()) - 3;
  const float way = value * static_cast<float>(stretches);
  // At a value of 1 the whole part would name a stretch past the last. The clamp keeps the last
  // one, and the remainder becomes 1, its end.
  const int first = std::clamp(static_cast<int>(way), 0, stretches - 1);
  const Vector3* point = &points[first];
  return CatmullRom(point[0], point[1], point[2], point[3], way - static_cast<float>(first));
}

void uTweenPath::SetValue(float value) {
  value_ = value;
  // Before OnStart there are no prepared points, so the value is only stored.
  if (target && points_.size() >= 4) Put(*target, GetCRSPoint(value), isWorld);
}

void uTweenPath::OnStart() {
  if (!target) target = object();
  // Built from a copy: later changes to `path` have no effect until this runs again. Fewer than
  // two points throw.
  points_ = BuildCRSplinePath(path);
}

void uTweenBezier::Describe(engine::TypeOf<uTweenBezier>& type) {
  type.ForScripts("uTools")
      .Base<uTweener>()
      .Field<&uTweenBezier::target>()
      .Field<&uTweenBezier::isWorld>()
      .Field<&uTweenBezier::isUIRT>()
      .Field<&uTweenBezier::fromValue>()
      .Field<&uTweenBezier::toValue>()
      .Field("path", &uTweenBezier::path_)
      .Computed("value", &uTweenBezier::Value, &uTweenBezier::SetValue)
      .Computed("cachedRectTransform", [](const uTweenBezier& self) { return engine::Area::Of(self.object()); })
      .Static<&uTweenBezier::Begin>()
      .Static("GetBezierPoint", [](uTweenBezier& self, float value) { return self.GetBezierPoint(value); })
      .Static("GetBezierPoint", [](float value, Vector3 a, Vector3 b, Vector3 c) { return Bezier(a, b, c, value); })
      .Static("GetBezierPoint",
              [](float value, Vector3 a, Vector3 b, Vector3 c, Vector3 d) { return Bezier(a, b, c, d, value); })
      .Method("SetPath",
              [](uTweenBezier& self, Vector3 a, Vector3 b, Vector3 c) {
                self.SetPath({a, b, c});
              })
      .Method("SetPath", [](uTweenBezier& self, Vector3 a, Vector3 b, Vector3 c, Vector3 d) {
        self.SetPath({a, b, c, d});
      });
}

// CRSpline expects points that already have their extra ends, so scripts pass theirs through
// BuildCRSplinePath first. GetCRSPoint uses the prepared ones and throws before the tween has
// started.
void uTweenPath::Describe(engine::TypeOf<uTweenPath>& type) {
  type.ForScripts("uTools")
      .Base<uTweener>()
      .Field<&uTweenPath::target>()
      .Field<&uTweenPath::path>()
      .Field<&uTweenPath::isWorld>()
      .Computed("value", &uTweenPath::Value, &uTweenPath::SetValue)
      .Static<&uTweenPath::BuildCRSplinePath>()
      .Static<&uTweenPath::CRSpline>()
      .Method<&uTweenPath::GetCRSPoint>();
}

}  // namespace pelm
