#pragma once

#include <map>

#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "framework/timers/timer_mgr.h"

namespace pelm {

/// Calls scripts after a while, in seconds of game time, for as long as its object is active.
class DelayTimeRemove : public engine::Behaviour {
 public:
  void SetDelayCallBack(float delay, engine::Callable callback);
  /// In the place of the call that still waits under that id.
  void SetDelayCallBackById(float delay, engine::Callable callback, int id);

  engine::Callable Func;  // the latest one

  static void Describe(engine::TypeOf<DelayTimeRemove>& type);

 private:
  void Update() override;
  TimerMgr::TimerPtr Start(float delay, engine::Callable callback);

  TimerMgr timers_;
  std::map<int, TimerMgr::TimerPtr> by_id_;
};

}  // namespace pelm
