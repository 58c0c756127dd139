/*
 * Runs a behaviour's routines and passes its switching on and off to the LifeCycle. StartRoutine
 * keeps a handle for each routine, so that StopRoutines can reach them when the object is
 * deactivated or the behaviour destroyed. Timed calls are routines too and end the same way.
 */
#include "engine/object/behaviour.h"

#include <functional>

#include "engine/base/log.h"
#include "engine/object/life_cycle.h"
#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"

namespace engine {

Behaviour::~Behaviour() { StopRoutines(); }

RoutineHandle Behaviour::StartRoutine(Routine routine) {
  if (!object().IsActive()) {
    The<Log>().Error("A routine can't run on \"" + object().name + "\", which is not active");
    return {};
  }
  // Handles of finished routines are dropped at each start, or the list would only grow.
  std::erase_if(routines_, std::mem_fn(&RoutineHandle::IsDone));
  // It is listed before its first stretch, which may already stop all routines.
  RoutineHandle handle = The<Routines>().Add(std::move(routine), [this] { return Label(); });
  routines_.push_back(handle);
  handle.Go();
  return handle;
}

void Behaviour::StopRoutines() {
  // The list is emptied first, so code that runs while stopping can change routines_ without
  // upsetting this loop.
  for (RoutineHandle& routine : std::exchange(routines_, {})) routine.Stop();
}

static Routine Call(float delay, float interval, std::function<void()> action) {
  co_await Seconds(delay);
  action();
  // A negative interval means once: CallAfter passes -1, while CallEvery raises anything below 0
  // to 0 and so repeats.
  while (interval >= 0) {
    co_await Seconds(interval);
    action();
  }
}

RoutineHandle Behaviour::CallAfter(float seconds, std::function<void()> action) {
  return StartRoutine(Call(seconds, -1, std::move(action)));
}

RoutineHandle Behaviour::CallEvery(float delay, float interval, std::function<void()> action) {
  return StartRoutine(Call(delay, std::max(interval, 0.0f), std::move(action)));
}

// Join passes over kNever, so switching off and on doesn't list the behaviour for this beat again.
void Behaviour::Skip(Beat beat) { The<LifeCycle>().LeaveList(*this, beat, kNever); }

void Behaviour::TurnedOn() { The<LifeCycle>().Enter(*this); }

void Behaviour::TurnedOff() { The<LifeCycle>().Leave(*this); }

void Behaviour::Describe(TypeOf<Behaviour>& type) { type.Base<Component>(); }

}  // namespace engine
