#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "framework/facade/manager.h"

namespace pelm {

/// Is called in every pass of the TimerManager.
class ITimerBehaviour {
 public:
  virtual void TimerUpdate() = 0;

 protected:
  ~ITimerBehaviour() = default;
};

struct TimerInfo {
  TimerInfo(std::string className, engine::Ref<engine::Behaviour> target)
      : className(std::move(className)), target(std::move(target)) {}

  std::string className;
  engine::Ref<engine::Behaviour> target;  // an ITimerBehaviour
  int64_t tick = 0;                       // calls so far
  bool stop = false;
  bool deleted = false;  // goes after the next pass
};

/// Calls its targets in passes, one a second. Delays within the game are the business of a TimerMgr.
class TimerManager : public Manager {
 public:
  using TimerInfoPtr = std::shared_ptr<TimerInfo>;

  void StartTimer(float interval);  // beside what was started before
  void StopTimer() { StopRoutines(); }
  float Interval = 0;  // of the latest start

  void AddTimerEvent(const TimerInfoPtr& info);
  void RemoveTimerEvent(const TimerInfoPtr& info);
  void StopTimerEvent(const TimerInfoPtr& info);
  void ResumeTimerEvent(const TimerInfoPtr& info);  // takes back its removal

 private:
  void OnStart() override { StartTimer(1); }
  void RunTimerPass();
  bool Has(const TimerInfoPtr& info) const;

  std::vector<TimerInfoPtr> entries_;
};

}  // namespace pelm
