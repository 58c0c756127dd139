#pragma once

#include "engine/ui/area.h"
#include "ui/tween/u_tween.h"

// Tweens of where an object stands, how it is turned and how large it is.
namespace pelm {

/// Within its parent.
class uTweenLocalPosition : public TweenKind<uTweenLocalPosition, engine::Vector3> {
 public:
  engine::Vector3 Value() const override { return object().LocalPosition(); }
  void SetValue(engine::Vector3 position) override { object().SetLocalPosition(position); }
  static void Describe(engine::TypeOf<uTweenLocalPosition>& type) { DescribeKind(type); }
};

class uTweenWorldPosition : public TweenKind<uTweenWorldPosition, engine::Vector3> {
 public:
  engine::Vector3 Value() const override { return object().Position(); }
  void SetValue(engine::Vector3 position) override { object().SetPosition(position); }
  static void Describe(engine::TypeOf<uTweenWorldPosition>& type) { DescribeKind(type); }
};

/// From the anchors of its area; z plays no part.
class uTweenPosition : public TweenKind<uTweenPosition, engine::Vector3> {
 public:
  engine::Vector3 Value() const override { return {Area().AnchoredPosition(), 0}; }
  void SetValue(engine::Vector3 position) override { Area().SetAnchoredPosition(position); }
  static void Describe(engine::TypeOf<uTweenPosition>& type);

 private:
  engine::Area& Area() const { return engine::Area::On(object()); }
};

class uTweenScale : public TweenKind<uTweenScale, engine::Vector3> {
 public:
  engine::Vector3 Value() const override { return object().LocalScale(); }
  void SetValue(engine::Vector3 scale) override { object().SetLocalScale(scale); }
  static void Describe(engine::TypeOf<uTweenScale>& type) { DescribeKind(type); }
};

/// Angles in degrees. Curves that go beyond the end stop there.
class uTweenRotation : public TweenKind<uTweenRotation, engine::Vector3> {
 public:
  engine::Ref<engine::Area> target;  // without one, its own object
  engine::Quaternion QuaternionValue() const { return Turned().LocalRotation(); }
  void SetQuaternionValue(engine::Quaternion rotation) { Turned().SetLocalRotation(rotation); }
  static void Describe(engine::TypeOf<uTweenRotation>& type);

 private:
  engine::SceneObject& Turned() const { return target ? target->object() : object(); }
  void ApplyFactor(float factor, bool is_finished) override;
};

/// By how much an area is larger than its anchors are apart.
class uTweenRect : public TweenKind<uTweenRect, engine::Vector2, engine::Area> {
 public:
  static void Describe(engine::TypeOf<uTweenRect>& type);

 private:
  engine::Area& Area() const { return engine::Area::On(object()); }
  void ApplyFactor(float factor, bool is_finished) override;
};

/// Moves nothing: scripts read its value, and hear of each change by onUpdate.
class uTweenVector3 : public TweenKind<uTweenVector3, engine::Vector3> {
 public:
  static void Describe(engine::TypeOf<uTweenVector3>& type) { DescribeKind(type, false); }
};

}  // namespace pelm
