#pragma once

#include "ui/tween/u_tween.h"

namespace pelm {

/// Tweens that fly their object from one object to another, which may move meanwhile. `value` is where it is in the
/// world.
class FlightTween : public uTween<engine::Ref<engine::SceneObject>> {
 public:
  engine::Vector3 Position() const { return object().Position(); }
  void SetPosition(engine::Vector3 position) { object().SetPosition(position); }

 protected:
  virtual engine::Vector3 Start() const { return from->Position(); }
  virtual engine::Vector3 End() const { return to->Position(); }

 private:
  void ApplyFactor(float factor, bool is_finished) override;
};

/// One kind of them.
template <class Kind>
class FlightKind : public FlightTween {
 public:
  /// The object goes to `from` at once, and sets off after the delay.
  static Kind& Begin(engine::SceneObject& object, engine::SceneObject& from, engine::SceneObject& to,
                     float duration = 1, float delay = 0) {
    Kind& tween = Renew<Kind>(object, duration, delay);
    tween.from = from;
    tween.to = to;
    tween.start_position_ = from.Position();
    tween.SetPosition(from.Position());
    tween.SetOff();
    return tween;
  }
  static void Describe(engine::TypeOf<Kind>& type) {
    type.template Base<uTween<engine::Ref<engine::SceneObject>>>()
        .Computed("value", &Kind::Position, &Kind::SetPosition)
        .Static("Begin", &Kind::Begin);
    if constexpr (Kind::kIsForScripts) type.ForScripts("uTools");
  }

 protected:
  engine::Vector3 start_position_{0, 0, 0};  // of `from`, when it began
};

/// From where the first object was at the beginning.
class uTweenGameObjectTranslate : public FlightKind<uTweenGameObjectTranslate> {
 public:
  static constexpr bool kIsForScripts = true;

 private:
  engine::Vector3 Start() const override { return start_position_; }
};

/// The place of the interface where one sees the head of something in the world.
engine::Vector3 OverItsHead(const engine::SceneObject& object);

class uTweenGameObject : public FlightKind<uTweenGameObject> {
 public:
  static constexpr bool kIsForScripts = false;

 private:
  engine::Vector3 End() const override { return OverItsHead(*to); }
};

class uTweenGameObjectTranslatePosToScreen : public FlightKind<uTweenGameObjectTranslatePosToScreen> {
 public:
  static constexpr bool kIsForScripts = true;

 private:
  engine::Vector3 End() const override { return OverItsHead(*to); }
};

}  // namespace pelm
