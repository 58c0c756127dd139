#pragma once

#include "ui/tween/u_tweener.h"

namespace pelm {

template <class T>
inline constexpr const char* kTweenOf = nullptr;  // its name for scripts, if they see it
template <>
inline constexpr const char* kTweenOf<float> = "uTween_float";
template <>
inline constexpr const char* kTweenOf<engine::Vector2> = "uTween_Engine_Vector2";
template <>
inline constexpr const char* kTweenOf<engine::Vector3> = "uTween_Engine_Vector3";
template <>
inline constexpr const char* kTweenOf<engine::Ref<engine::SceneObject>> = "uTween_Engine_SceneObject";

/// A tween between two values of one type. A kind says in SetValue what it leads, or in ApplyFactor if it is not just
/// the value between the two.
template <class T>
class uTween : public uTweener {
 public:
  T from{}, to{};
  virtual T Value() const { return value_; }
  virtual void SetValue(T value) { value_ = std::move(value); }

  void SetStartToCurrentValue() override { from = Value(); }
  void SetEndToCurrentValue() override { to = Value(); }
  void SetCurrentValueToStart() override { SetValue(from); }
  void SetCurrentValueToEnd() override { SetValue(to); }

  static void Describe(engine::TypeOf<uTween>& type) {
    if (kTweenOf<T>) type.Name(kTweenOf<T>).ForScripts("uTools");
    type.template Base<uTweener>()
        .Field("from", &uTween::from)
        .Field("to", &uTween::to)
        .Computed("value", &uTween::Value, &uTween::SetValue);
  }

 protected:
  uTween() = default;

  T Between(float factor) const requires requires(T value) { value + (value - value) * 1.0f; }
  { return from + (to - from) * factor; }

 private:
  T value_{};
};

/// One kind of tween, which can be begun with `Kind::Begin(object, from, to, duration, delay)`.
template <class Kind, class T, class On = engine::SceneObject>
class TweenKind : public uTween<T> {
 public:
  /// The object goes to `from` at once, and sets off after the delay. A tween of this kind that it has begins anew.
  /// Without a duration it is at `to` at once, and no listener is called.
  static Kind& Begin(On& on, T from, T to, float duration = 1, float delay = 0) {
    Kind& tween = uTweener::Renew<Kind>(ObjectOf(on), duration, delay);
    tween.from = std::move(from);
    tween.to = std::move(to);
    tween.SetValue(tween.from);
    tween.SetOff();
    return tween;
  }

 protected:
  /// The base and `Begin`. A kind that scripts don't see is for templates and code.
  static engine::TypeOf<Kind>& DescribeKind(engine::TypeOf<Kind>& type, bool is_for_scripts = true) {
    if (is_for_scripts) type.ForScripts("uTools");
    return type.template Base<uTween<T>>().Static("Begin", &TweenKind::Begin);
  }
  void ApplyFactor(float factor, bool /*is_finished*/) override {
    if constexpr (requires { this->Between(factor); }) static_cast<Kind*>(this)->Kind::SetValue(this->Between(factor));
  }

 private:
  static engine::SceneObject& ObjectOf(engine::SceneObject& object) { return object; }
  static engine::SceneObject& ObjectOf(const engine::Component& component) { return component.object(); }
};

}  // namespace pelm
