#pragma once

#include <cstdint>

#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "engine/type/table.h"
#include "script/timers/countdown_text.h"

namespace pelm {

/// Counts down in the text of its object, by the server's clock.
class CountDownTimer : public engine::Behaviour {
 public:
  TimerFormat timeFormat = TimerFormat::SecondHour;
  bool isChinese = false;  // with words behind the numbers

  // Called with `self` first, if it is set.
  engine::Callable OnTimerFinished;         // with the tag
  engine::Callable OnTimerProgressUpdated;  // with the part of the time that has passed, up to ten times a second
  void SetSelf(engine::Table self) { self_ = std::move(self); }

  void StartTimer(int seconds, int tag = 0);
  void SetTime(int seconds);  // only shows it
  void PauseTimer() { is_running_ = false; }
  int GetSavedTime() const { return left_; }  // the seconds that are left

  static void Describe(engine::TypeOf<CountDownTimer>& type);

 private:
  void Update() override;
  void ReportProgress(uint64_t now_ms);
  void Finish();
  void Show();
  template <class T>
  void Call(const engine::Callable& function, T argument) const;

  engine::Table self_;
  bool is_running_ = false;
  int tag_ = 0;
  int total_ = 3600, left_ = 0;      // seconds
  uint64_t end_ = 0, shown_at_ = 0;  // the server's seconds
  uint64_t reported_at_ = 0;         // the server's milliseconds
};

}  // namespace pelm
