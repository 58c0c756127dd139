#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/math/math.h"
#include "engine/routine/routine.h"
#include "engine/tween/ease.h"

namespace engine {

class Area;
class CanvasGroup;
class Graphic;
class Material;
class Object;
class SceneObject;
class SoundSource;

/// A value that is on its way to another:
///
///     FadeTo(group, 0, 0.3f);                                    // and forget it
///     MoveTo(door, open, 0.5f).With(Ease::OutBack).Then([=] { ... });
///     co_await ScaleTo(card, kOne, 0.2f);
///
/// It runs in game time, sets off with the next frame and ends with the object that it changes, but not when that is
/// only inactive.
class Tween {
 public:
  Tween() = default;  // none: it is done
  Tween With(Ease ease) const;
  Tween Unscaled() const;                           // also while the game is slowed down or halted
  Tween Then(std::function<void()> arrived) const;  // not called if it is stopped, or its object is gone

  /// Leaves the value as it is now.
  void Stop() const;
  bool IsDone() const;

  /// Until it has ended in any way. If the routine ends first, the tween stops with it. One that was given a lambda is
  /// awaited by a variable's name, for g++ 12 destroys twice what a lambda within co_await has copied.
  class Wait;
  Wait operator co_await() const&;
  Wait operator co_await() const&& = delete;

 private:
  friend class Tweens;
  struct State;
  explicit Tween(std::shared_ptr<State> state) : state_(std::move(state)) {}

  std::shared_ptr<State> state_;
};

/// One without a lambda, which can be awaited in place.
class SimpleTween : public Tween {
 public:
  SimpleTween(Tween tween) : Tween(std::move(tween)) {}
  SimpleTween With(Ease ease) const { return Tween::With(ease); }
  SimpleTween Unscaled() const { return Tween::Unscaled(); }
  Wait operator co_await() const;
};

class Tween::Wait : public detail::Wait {
 public:
  explicit Wait(Tween tween) : tween_(std::move(tween)) {}
  Wait(const Wait&) = delete;
  ~Wait() override { tween_.Stop(); }
  bool IsOver() override { return tween_.IsDone(); }
  bool await_ready() const { return tween_.IsDone(); }
  void await_resume() {}

 private:
  Tween tween_;
};

SimpleTween MoveTo(SceneObject& object, Vector3 position, float seconds);
SimpleTween MoveLocallyTo(SceneObject& object, Vector3 local_position, float seconds);
SimpleTween TurnTo(SceneObject& object, Quaternion rotation, float seconds);
SimpleTween ScaleTo(SceneObject& object, Vector3 local_scale, float seconds);
SimpleTween SlideTo(Area& area, Vector2 anchored_position, float seconds);
SimpleTween ColorTo(Graphic& graphic, Color color, float seconds);
SimpleTween ColorTo(Material& material, const std::string& name, Color color, float seconds);
SimpleTween FadeTo(Graphic& graphic, float alpha, float seconds);
SimpleTween FadeTo(CanvasGroup& group, float alpha, float seconds);
SimpleTween FadeTo(SoundSource& source, float volume, float seconds);

/// Anything else that belongs to an object: `set` gets the values from one number or vector to another.
template <class T, class Set>
Tween Change(Object& owner, T from, T to, float seconds, Set set);

/// Calls `action` once, unless `owner` is gone by then. Behaviour::CallAfter also forgets it when the object is
/// deactivated; this one doesn't.
Tween CallLater(Object& owner, float seconds, std::function<void()> action);

/// All tweens that are under way. The frame loop lets them go on.
class Tweens {
 public:
  /// `apply` gets 0 to 1; Back, Elastic and Spring go a little beyond.
  Tween Start(Object& owner, float seconds, std::function<void(float part)> apply);
  void Advance();

 private:
  std::vector<std::shared_ptr<Tween::State>> running_;
};

template <class T, class Set>
Tween Change(Object& owner, T from, T to, float seconds, Set set) {
  return The<Tweens>().Start(owner, seconds, [=](float part) { set(part == 1 ? to : from + (to - from) * part); });
}

}  // namespace engine
