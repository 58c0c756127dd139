#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/routine/routine.h"

namespace engine {

class Collider;

/// A component that acts: it takes part in the frames and runs routines. Override what you need; a hook that is not
/// overridden costs nothing.
class Behaviour : public Component {
 public:
  ~Behaviour() override;

  /// Runs the routine's first stretch now, and the rest frame by frame until it ends, is stopped, or this behaviour's
  /// object is deactivated or destroyed.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutines();

  /// Calls `action` once after so many seconds of game time; 0 is the next frame.
  RoutineHandle CallAfter(float seconds, std::function<void()> action);
  /// And then again every `interval` seconds.
  RoutineHandle CallEvery(float delay, float interval, std::function<void()> action);

  using DescribedBase = Behaviour;
  static void Describe(TypeOf<Behaviour>& type);

 protected:
  virtual void OnStart() {}  // once, before the first update
  virtual void FixedUpdate() { Skip(kFixedUpdate); }
  virtual void Update() { Skip(kUpdate); }
  virtual void LateUpdate() { Skip(kLateUpdate); }

  virtual void OnPause(bool /*paused*/) {}
  virtual void OnQuit() {}
  // Behaviours on both objects are told with every fixed step when a trigger and a RigidBody overlap.
  virtual void OnTriggerEnter(Collider& /*other*/) {}
  virtual void OnTriggerStay(Collider& /*other*/) {}
  virtual void OnTriggerExit(Collider& /*other*/) {}

  // What the engine's own classes keep in order. They call these in turn.
  void TurnedOn() override;
  void TurnedOff() override;

 private:
  friend class LifeCycle;
  friend class Physics;
  friend class SceneObject;

  enum Beat { kFixedUpdate, kUpdate, kLateUpdate, kBeats };
  void Skip(Beat beat);  // this class has no such hook, so it isn't called again
  void FellAsleep() final { StopRoutines(); }

  static constexpr int kNowhere = -1, kNever = -2;
  int place_[kBeats] = {kNowhere, kNowhere, kNowhere};  // in the life cycle's lists
  bool is_started_ = false;
  std::vector<RoutineHandle> routines_;
};

}  // namespace engine
