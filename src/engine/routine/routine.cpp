#include "engine/routine/routine.h"

#include <algorithm>
#include <iterator>

#include "engine/base/clock.h"
#include "engine/base/log.h"

namespace engine {

namespace detail {

/// One started routine, with those that it awaits in place.
class Run {
 public:
  Run(Routine root, uint64_t number, std::function<std::string()> whose)
      : number(number), root_(std::move(root)), next_(root_.frame_), whose_(std::move(whose)) {
    root_.frame_.promise().run = this;
  }
  const uint64_t number;  // in order of starting

  /// Runs until the next wait or the end. One routine entering or ending another only sets `next_`, so the stack
  /// doesn't grow with them.
  void Go() {
    wait_ = nullptr;
    is_running_ = true;
    while (next_) std::exchange(next_, {}).resume();
    is_running_ = false;
    if (root_.frame_.done()) Fail(root_.frame_.promise().error);
    if (root_.frame_.done() || stop_) End();
  }

  void Stop() {
    stop_ = true;
    if (!is_running_) End();
  }

  bool WaitsForEndOfFrame() const { return wait_ && wait_->when == Wait::When::EndOfFrame; }
  bool WaitsForRoutine() const { return wait_ && wait_->when == Wait::When::Joined; }
  bool WaitsSinceEarlierFrame() const {
    const bool is_asked = wait_ && (wait_->when == Wait::When::Updated || wait_->when == Wait::When::Timed);
    return is_asked && since_ < The<Clock>().Frame();
  }
  const TimedWait* Sleep() const {  // null if it doesn't
    return wait_ && wait_->when == Wait::When::Timed ? static_cast<const TimedWait*>(wait_) : nullptr;
  }

  bool WaitIsOver() const { return wait_->IsOver(); }

  void ResumeIfOver() {
    bool is_over = false;
    is_running_ = true;  // the condition is part of the routine, and may end it
    try {
      is_over = wait_->IsOver();
    } catch (...) {
      Fail(std::current_exception());
      stop_ = true;
    }
    is_running_ = false;
    if (stop_)
      End();
    else if (is_over)
      Resume();
  }

  void WaitFor(Wait& wait, std::coroutine_handle<> routine) {
    wait_ = &wait;
    waiting_ = routine;
    since_ = The<Clock>().Frame();
  }
  void Resume() {
    next_ = waiting_;
    Go();
  }
  void Enter(std::coroutine_handle<> routine) { next_ = routine; }

  bool IsDone() const { return is_done_; }
  std::exception_ptr TakeError() { return std::exchange(error_, nullptr); }
  const std::string& Owner() const { return owner_; }  // of one that failed

 private:
  void Fail(std::exception_ptr error) {
    error_ = error;
    if (error && whose_) owner_ = whose_();  // now, for whoever started it may be gone when this is logged
  }
  void End() {
    if (std::exchange(is_done_, true)) return;
    wait_ = nullptr;
    Routine ended = std::move(root_);  // what its destructors call finds this run done
  }

  Routine root_;
  std::coroutine_handle<> next_, waiting_;
  Wait* wait_ = nullptr;
  uint64_t since_ = 0;  // the frame in which the wait began
  std::exception_ptr error_;
  std::function<std::string()> whose_;
  std::string owner_;
  bool is_running_ = false, stop_ = false, is_done_ = false;
};

void Wait::Suspend(Run& run, std::coroutine_handle<> routine) { run.WaitFor(*this, routine); }

double TimedWait::Now(Clock clock) {
  return clock == Clock::Game ? The<engine::Clock>().Time() : The<engine::Clock>().UnscaledTime();
}

TimedWait::TimedWait(Clock clock, double seconds) : clock_(clock) {
  constexpr double kRounding = 1e-5;  // frame times don't add up exactly
  when = When::Timed;
  end_ = Now(clock) + (seconds > 0 ? seconds : 0) - kRounding;  // also for 0/0, which would never be over
}

void PromiseBase::Ended() noexcept {
  if (waiter) run->Enter(waiter);
}

void Enter(Run& run, std::coroutine_handle<> routine) { run.Enter(routine); }

}  // namespace detail

bool RoutineHandle::IsDone() const { return !run_ || run_->IsDone(); }

void RoutineHandle::Stop() {
  if (auto run = run_) run->Stop();
}

void RoutineHandle::Go() {
  if (auto run = run_) run->Go();
}

RoutineHandle::Join RoutineHandle::operator co_await() const { return Join(run_); }

bool RoutineHandle::Join::IsOver() { return !run_ || run_->IsDone(); }

void RoutineHandle::Join::await_resume() {
  if (!run_) return;
  if (std::exception_ptr error = run_->TakeError()) std::rethrow_exception(error);
}

RoutineHandle Routines::Add(Routine routine, std::function<std::string()> whose) {
  return RoutineHandle(
      runs_.emplace_back(std::make_shared<detail::Run>(std::move(routine), ++latest_, std::move(whose))));
}

RoutineHandle Routines::Start(Routine routine) {
  RoutineHandle handle = Add(std::move(routine));
  handle.Go();
  return handle;
}

void Routines::Resume() {
  using Clock = detail::TimedWait::Clock;
  for (const Clock clock : {Clock::Game, Clock::Unscaled}) {
    WakeUp(sleepers_[static_cast<int>(clock)], detail::TimedWait::Now(clock));
  }
  for (size_t i = 0; i < runs_.size(); ++i) {  // it may grow meanwhile
    auto run = runs_[i];
    if (run->WaitsSinceEarlierFrame()) run->ResumeIfOver();
  }
  ResumeJoined();
  std::erase_if(runs_, [](const std::shared_ptr<detail::Run>& run) {
    if (!run->IsDone()) return false;
    const std::string& owner = run->Owner();
    if (std::exception_ptr error = run->TakeError()) {
      The<Log>().Exception(owner.empty() ? "A routine ended" : owner + ", a routine ended", error);
    }
    return true;
  });
  LetSleep();
}

void Routines::WakeUp(Sleepers& sleepers, double now) {
  const auto end = sleepers.upper_bound(now);
  if (end == sleepers.begin()) return;
  for (auto sleeper = sleepers.begin(); sleeper != end; ++sleeper) runs_.push_back(std::move(sleeper->second));
  sleepers.erase(sleepers.begin(), end);
  std::ranges::sort(runs_, {}, [](const Run& run) { return run->number; });
}

/// Puts those aside that wait for a time. One that is stopped meanwhile stays there until then, but holds nothing more.
void Routines::LetSleep() {
  std::erase_if(runs_, [this](Run& run) {
    const detail::TimedWait* sleep = run->Sleep();
    if (!sleep) return false;
    sleepers_[static_cast<int>(sleep->clock_)].emplace(sleep->end_, std::move(run));
    return true;
  });
}

void Routines::ResumeEndOfFrame() {
  std::vector<std::shared_ptr<detail::Run>> due;
  std::ranges::copy_if(runs_, std::back_inserter(due), &detail::Run::WaitsForEndOfFrame);
  for (const auto& run : due) {
    if (run->WaitsForEndOfFrame()) run->Resume();
  }
  ResumeJoined();
}

void Routines::ResumeJoined() {
  // One that goes on may end and so let another go on.
  for (bool moved = true; moved;) {
    moved = false;
    for (size_t i = 0; i < runs_.size(); ++i) {
      auto run = runs_[i];
      if (!run->WaitsForRoutine() || !run->WaitIsOver()) continue;
      run->Resume();
      moved = true;
    }
  }
}

}  // namespace engine
