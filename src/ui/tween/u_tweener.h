#pragma once

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/event/component_event.h"
#include "engine/object/behaviour.h"
#include "engine/object/scene_object.h"
#include "engine/tween/ease.h"
#include "engine/type/callable.h"

namespace pelm {

/// How a tween gets from its start to its end: by its own curve, evenly, or as the engine::Ease of that number does.
enum class EaseType { none = 0, linear = 22 };
void Describe(engine::TypeOf<EaseType>& type);

/// A component that leads a value of its object from a start to an end. It runs while it is enabled.
///
/// Each kind only says what the value is. The clock, the ways to repeat and the end are here.
class uTweener : public engine::Behaviour {
 public:
  float delay = 0, duration = 1;  // seconds
  bool ignoreTimeScale = true;    // runs in real time
  enum class Style { Once, Loop, PingPong };
  Style style = Style::Once;
  EaseType method = EaseType::linear;
  engine::Curve animationCurve = StraightCurve();  // of EaseType::none
  int tweenGroup = 0;                              // Begin takes no tween that belongs to another group
  bool steeperCurves = false;                      // for scripts; nothing reads it

  void Play(bool forward);
  void Play(bool forward, bool reset);  // from its beginning
  void PlayForward() { Play(true); }
  void PlayReverse() { Play(false); }
  void Toggle();  // forward from the start, otherwise reverses the direction
  enum class Direction { Reverse = -1, Toggle, Forward };
  Direction GetDirection() const { return is_reversed_ ? Direction::Reverse : Direction::Forward; }
  void ResetToBeginning();  // which is the end for one that runs backwards

  float Factor() const { return factor_; }  // how far it is, 0 to 1
  void SetFactor(float factor);
  float Speed() const;                          // change of the factor in a second; negative when it runs backwards
  void Sample(float factor, bool is_finished);  // applies the value of that moment

  // ---- The end of one that runs once. Called in this order.
  engine::ComponentEvent<> onFinished;
  void SetOnFinished(engine::Callable listener);  // in the place of all others
  void SetOnFinished(engine::ComponentEvent<>& event);
  void AddOnFinished(engine::Callable listener);
  void RemoveOnFinished(const engine::Callable& listener);
  engine::Callable onActionWhenFinished;
  void SetActionOnFinished(engine::Callable action) { onActionWhenFinished = std::move(action); }
  engine::Ref<engine::SceneObject> eventReceiver;
  std::string callWhenFinished;                 // a method of the receiver's components, which gets the tween
  static inline engine::Ref<uTweener> current;  // whose end is being told

  engine::Callable onUpdate;  // after every change

  // For kinds that have a start and an end.
  virtual void SetStartToCurrentValue() {}
  virtual void SetEndToCurrentValue() {}
  virtual void SetCurrentValueToStart() {}
  virtual void SetCurrentValueToEnd() {}

  static void Describe(engine::TypeOf<uTweener>& type);

 protected:
  /// Back, Elastic and Spring go beyond 0 and 1.
  virtual void ApplyFactor(float factor, bool is_finished) = 0;

  /// The object's tween of this kind, as if it were new. What was set up besides its time stays.
  template <class Kind>
  static Kind& Renew(engine::SceneObject& object, float duration, float delay);
  void SetOff();  // it ends at once if it has no duration

  void OnStart() override { Advance(); }
  void Update() override { Advance(); }
  void OnDisable() override { has_started_ = false; }

 private:
  static engine::Curve StraightCurve() { return {{{0, 0, 0, 1}, {1, 1, 1, 0}}}; }
  void Renew(float duration, float delay);
  void Advance();
  void Finish();

  std::vector<std::pair<engine::Callable, engine::Subscription>> listeners_;
  bool has_started_ = false;
  bool is_reversed_ = false;
  double start_time_ = 0;
  float factor_ = 0;
  mutable float speed_ = 0, speed_for_ = NAN;  // the duration that it was found for: a division takes long
};

template <class Kind>
Kind& uTweener::Renew(engine::SceneObject& object, float duration, float delay) {
  const std::vector<Kind*> all = object.All<Kind>();
  const auto own = std::ranges::find(all, 0, &uTweener::tweenGroup);
  Kind& tween = own == all.end() ? object.Add<Kind>() : **own;
  tween.Renew(duration, delay);
  return tween;
}

}  // namespace pelm
