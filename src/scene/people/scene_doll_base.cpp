/*
 * Keeps a scene's dolls by name and runs its timers and waits on time that the scene counts
 * itself. Update adds the frame time to that count and passes the same amount to the timers, so
 * both stand still when Update isn't called. The map holds references that can become null, so a
 * known name doesn't prove that there is a doll. ReleaseAll stops the timers before it releases
 * the dolls, so no timer acts on a scene half cleared.
 */
#include "scene/people/scene_doll_base.h"

#include "engine/base/clock.h"
#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"

namespace pelm {

// ---- People.

DollControl& SceneDollBase::CreateSceneDoll(NewDoll plan, DollControl::Loaded loaded) {
  // Makes an empty entry for a new name. A name whose doll is gone is filled again in the same
  // way.
  engine::Ref<DollControl>& doll = dolls_[plan.name];
  // A doll that is there is returned as it is: the rest of the plan is ignored and `loaded` is
  // dropped without a call.
  if (doll) return *doll;
  plan.name += kDollSuffix;
  if (plan.parent) plan.euler = plan.parent->LocalEuler();
  doll = DollControl::CreateDollAsync(plan, std::move(loaded));
  return *doll;
}

DollControl* SceneDollBase::FindDoll(const std::string& name) const {
  const auto doll = dolls_.find(name);
  return doll == dolls_.end() ? nullptr : doll->second.Get();
}

void SceneDollBase::RemoveSceneDoll(const std::string& name, bool release) {
  const auto removed = dolls_.extract(name);
  // By now the name is out of the map, so whatever Release sets off can't find this doll by it.
  if (removed && removed.mapped() && (release || !removed.mapped()->ActorCtrl())) removed.mapped()->Release();
}

void SceneDollBase::ReleaseAllDolls() {
  for (const auto& [name, doll] : std::exchange(dolls_, {})) {
    if (doll) doll->Release();
  }
}

void SceneDollBase::ReleaseAll() {
  timers_.Clear();
  ReleaseAllDolls();
}

// ---- The clock.

static Timer::EventHandler Calls(engine::Callable function) {
  return [function = std::move(function)] { function(); };
}

void SceneDollBase::SetDelayTimeCallback(float delay, engine::Callable function) {
  timers_.Wait(delay, Calls(std::move(function)));
}

/// A timer, for a script that wants to hold it.
struct HeldTimer : engine::SharedObject {
  explicit HeldTimer(TimerMgr::TimerPtr timer) : timer(std::move(timer)) {}
  TimerMgr::TimerPtr timer;
};

engine::Value SceneDollBase::SetCDTimeCallback(float interval, engine::Callable function) {
  return engine::ToValue(std::make_shared<HeldTimer>(timers_.Wait(0, -1, interval, Calls(std::move(function)))));
}

void SceneDollBase::SetCDTimeCallbackWithDelay(float delay, float interval, engine::Callable function) {
  timers_.Wait(delay, -1, interval, Calls(std::move(function)));
}

engine::Until SceneDollBase::Seconds(float seconds) const {
  // At least 0.0001, so that a wait of 0 seconds still needs time to pass: from 12 it ends at
  // 12.0001, which the tolerance of 0.00001 below doesn't reach at once.
  const double end = time_ + std::max(0.0001f, seconds);              // while the scene is hidden, no time is over
  return engine::Until([this, end] { return time_ + 1e-5 >= end; });  // frame times don't add up exactly
}

void SceneDollBase::Update() {
  const float seconds = engine::The<engine::Clock>().FrameTime();
  // Comes before the timers, so that a callback which starts a wait with Seconds counts from this
  // frame's time.
  time_ += seconds;
  timers_.OnUpdate(seconds);
}

void SceneDollBase::Describe(engine::TypeOf<SceneDollBase>& type) {
  type.ForScripts()
      .Method<&SceneDollBase::ReleaseAll>()
      .Method<&SceneDollBase::SetDelayTimeCallback>()
      .Method<&SceneDollBase::SetCDTimeCallback>()
      .Method<&SceneDollBase::SetCDTimeCallbackWithDelay>();
}

}  // namespace pelm
