#pragma once

#include <functional>

#include "engine/event/event.h"
#include "engine/type/ref.h"

namespace pelm {

/// A call that comes later, or again and again: after a delay the timer makes steps until its hold time is over.
///
/// It has no clock. Its owner, mostly a TimerMgr, tells it how much time has passed. All times are seconds.
class Timer {
 public:
  using EventHandler = std::function<void()>;
  using EventHandlerPara = std::function<void(engine::Object* para)>;  // null if it is gone

  /// A hold time of 0 gives exactly one step, a negative one never ends. With an interval there is a step whenever so
  /// much time has passed, without one there is a step in every update.
  Timer(float triggerTime, float holdTime, float interval = -1);
  virtual ~Timer() = default;

  /// Begins anew, with the same listeners. A list that has dropped the timer doesn't take it back by this.
  void Restart(float triggerTime, float holdTime, float interval);
  /// From inside a step, that step is the last and tells the end. From elsewhere nothing more is told.
  virtual void Stop() { running_ = false; }
  bool IsFinish() const { return !running_; }

  void Update(float deltaTime);
  /// One step, whatever the time is.
  void Do(float stepTime);

  float GetTriggerTime() const { return trigger_time_; }
  float GetTriggerReleaseTime() const { return trigger_time_ - trigger_elapsed_; }  // the delay that is left
  void ResetTriggerTime(float triggerTime);
  float GetHoldReleaseTime() const { return hold_time_ - hold_elapsed_; }
  void ResetHoldTime(float holdTime);

  engine::Event<> EventInit;                       // before the first step
  engine::Event<> EventUpdate;                     // with every step
  engine::Event<engine::Object*> EventUpdatePara;  // with every step, and with ParaObject
  engine::Event<> EventEnd;                        // after the last step
  engine::Ref<engine::Object> ParaObject;

 protected:
  // What a special timer does itself, each time just before the listeners are told.
  virtual void OnInit() {}
  virtual void OnStep(float /*stepTime*/) {}
  virtual void OnEnd() {}

 private:
  void Hold(float deltaTime);
  void StepThroughIntervals();

  bool running_, inited_, ended_;
  float trigger_time_, trigger_elapsed_;
  float hold_time_, hold_elapsed_;
  float interval_, bank_;  // the time from which steps are paid
};

}  // namespace pelm
