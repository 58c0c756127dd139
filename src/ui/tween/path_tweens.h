#pragma once

#include <vector>

#include "ui/tween/u_tweener.h"

namespace engine {
class Area;
}

namespace pelm {

/// Moves an object along a curve that sets off towards the second of its points, and arrives from the last but one.
class uTweenBezier : public uTweener {
 public:
  engine::Ref<engine::SceneObject> target;  // without one, its own object
  bool isWorld = false;                     // the points are places in the world; else within its parent
  bool isUIRT = false;                      // the points are places on the interface, from the anchors of its own area
  float fromValue = 0, toValue = 1;         // the part of the path that it takes

  /// Needs a path before it moves anything.
  static uTweenBezier& Begin(engine::SceneObject& object, bool is_ui_rt, float duration = 1, float delay = 0);
  /// Of three or four points. On the interface they are pixels, and the object goes to the first at once.
  void SetPath(std::vector<engine::Vector3> points);
  const std::vector<engine::Vector3>& Path() const { return path_; }

  float Value() const { return value_; }  // how far along the path, 0 to 1
  void SetValue(float value);
  engine::Vector3 GetBezierPoint(float value) const;

  static void Describe(engine::TypeOf<uTweenBezier>& type);

 private:
  void OnStart() override;
  void ApplyFactor(float factor, bool is_finished) override;

  std::vector<engine::Vector3> path_;
  float value_ = 0;
};

/// Moves an object smoothly through points.
class uTweenPath : public uTweener {
 public:
  engine::Ref<engine::SceneObject> target;  // without one, its own object
  std::vector<engine::Vector3> path;        // at least two, when it starts
  bool isWorld = false;

  float Value() const { return value_; }  // how far along the path, 0 to 1
  void SetValue(float value);
  engine::Vector3 GetCRSPoint(float value) const { return CRSpline(points_, value); }

  /// The points with one more at either end, for CRSpline.
  static std::vector<engine::Vector3> BuildCRSplinePath(std::vector<engine::Vector3> points);
  static engine::Vector3 CRSpline(const std::vector<engine::Vector3>& points, float value);

  static void Describe(engine::TypeOf<uTweenPath>& type);

 private:
  void OnStart() override;
  void ApplyFactor(float factor, bool /*is_finished*/) override { SetValue(std::clamp(factor, 0.0f, 1.0f)); }

  std::vector<engine::Vector3> points_;
  float value_ = 0;
};

}  // namespace pelm
