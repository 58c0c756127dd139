#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "actor/doll/doll_control.h"
#include "engine/type/value.h"
#include "framework/timers/timer_mgr.h"

namespace pelm {

/// What all scenes have in common in which people walk about: the people, by name, and a clock that stands still with
/// the scene.
class SceneDollBase : public engine::Behaviour {
 public:
  void ReleaseAll();  // the people, and whoever waits for the clock

  // These call the script after a delay; at once and then in every interval; after a delay and then in every interval.
  void SetDelayTimeCallback(float delay, engine::Callable function);
  engine::Value SetCDTimeCallback(float interval, engine::Callable function);  // something that stands for the timer
  void SetCDTimeCallbackWithDelay(float delay, float interval, engine::Callable function);

  static constexpr const char* kDollSuffix = "_doll";  // the objects of the people are called by name, and this
  /// The one of that name, or a new one, whose figure comes later. It looks where its parent looks.
  DollControl& CreateSceneDoll(NewDoll plan, DollControl::Loaded loaded = {});
  DollControl* FindDoll(const std::string& name) const;
  /// Frees the name at once. Without `release` the caller owns the doll, unless its figure is still loading: then it is
  /// released.
  void RemoveSceneDoll(const std::string& name, bool release = true);
  void ReleaseAllDolls();
  TimerMgr& Timers() { return timers_; }       // go with the scene
  engine::Until Seconds(float seconds) const;  // for routines, by the same clock

  static void Describe(engine::TypeOf<SceneDollBase>& type);

 protected:
  void Update() override;
  void OnDestroy() override { ReleaseAll(); }

 private:
  TimerMgr timers_;
  double time_ = 0;
  std::map<std::string, engine::Ref<DollControl>> dolls_;
};

}  // namespace pelm
