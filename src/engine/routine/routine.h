#pragma once

#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/base/service.h"

/// Anything that waits is a routine: a function that returns `Routine` and reads from top to bottom.
///
///     engine::Routine DoorController::LetIn(engine::Ref<Doll> guest) {
///       door_->Open();
///       co_await engine::Until([&] { return !guest || guest->HasArrived(); });
///       co_await engine::Seconds(0.5f);
///       door_->Close();
///     }
///
/// Making one runs nothing; Behaviour::StartRoutine runs it. Awaiting another routine runs it in place, and its result
/// or what it throws comes back from the `co_await`. Parameters go in by value, a capturing lambda is never a routine,
/// and what is kept across a wait is a Ref.
namespace engine {

class Routines;

namespace detail {

class Run;

/// What a routine waits for. Lives in the routine's own frame, so waiting allocates nothing.
class Wait {
 public:
  virtual ~Wait() = default;
  virtual bool IsOver() = 0;  // asked once a frame, from the next frame on

  bool await_ready() const noexcept { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> routine) {
    Suspend(*routine.promise().run, routine);
  }

 protected:
  enum class When { Updated, Timed, EndOfFrame, Joined } when = When::Updated;

 private:
  friend class Run;
  void Suspend(Run& run, std::coroutine_handle<> routine);
};

/// Until one of the clocks has reached a time. Nobody asks before, so it costs nothing however many wait.
class TimedWait : public Wait {
 public:
  enum class Clock { Game, Unscaled };
  TimedWait(Clock clock, double seconds);
  bool IsOver() override { return Now(clock_) >= end_; }
  void await_resume() {}

 private:
  friend class engine::Routines;
  static double Now(Clock clock);
  Clock clock_;
  double end_;
};

struct PromiseBase {
  Run* run = nullptr;
  std::coroutine_handle<> waiter;  // the routine that awaits this one
  std::exception_ptr error;

  std::suspend_always initial_suspend() noexcept { return {}; }
  void unhandled_exception() { error = std::current_exception(); }

  struct Ending {
    bool await_ready() noexcept { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> routine) noexcept {
      routine.promise().Ended();
    }
    void await_resume() noexcept {}
  };
  Ending final_suspend() noexcept { return {}; }
  void Ended() noexcept;
};

template <class T>
struct Promise : PromiseBase {
  std::optional<T> result;
  void return_value(T value) { result = std::move(value); }
  T Take() { return std::move(*result); }
};

template <>
struct Promise<void> : PromiseBase {
  void return_void() {}
  void Take() {}
};

void Enter(Run& run, std::coroutine_handle<> routine);

}  // namespace detail

/// A routine that returns a result.
template <class T>
class [[nodiscard]] RoutineOf {
 public:
  struct promise_type : detail::Promise<T> {
    RoutineOf get_return_object() { return RoutineOf(std::coroutine_handle<promise_type>::from_promise(*this)); }
  };

  RoutineOf() = default;
  RoutineOf(RoutineOf&& other) noexcept : frame_(std::exchange(other.frame_, nullptr)) {}
  RoutineOf& operator=(RoutineOf&& other) noexcept {
    std::swap(frame_, other.frame_);
    return *this;
  }
  ~RoutineOf() {
    if (frame_) frame_.destroy();
  }

  explicit operator bool() const { return static_cast<bool>(frame_); }

  /// Awaiting: runs this routine in the place of the one that waits.
  bool await_ready() const noexcept { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> waiter) {
    frame_.promise().waiter = waiter;
    frame_.promise().run = waiter.promise().run;
    detail::Enter(*waiter.promise().run, frame_);
  }
  T await_resume() {
    if (frame_.promise().error) std::rethrow_exception(frame_.promise().error);
    return frame_.promise().Take();
  }

 private:
  friend class detail::Run;
  explicit RoutineOf(std::coroutine_handle<promise_type> frame) : frame_(frame) {}

  std::coroutine_handle<promise_type> frame_;
};

using Routine = RoutineOf<void>;

/// A routine that was started. Another routine can await it; it then goes on when this one has ended in any way, and
/// gets what this one threw.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(std::shared_ptr<detail::Run> run) : run_(std::move(run)) {}

  bool IsDone() const;
  /// Ends it for good, with the destructors of what it holds. From inside its own stretch: at its next wait.
  void Stop();

  class Join;
  Join operator co_await() const;

 private:
  friend class Behaviour;
  friend class Routines;
  void Go();

  std::shared_ptr<detail::Run> run_;
};

class RoutineHandle::Join : public detail::Wait {
 public:
  explicit Join(std::shared_ptr<detail::Run> run) : run_(std::move(run)) { when = When::Joined; }
  bool IsOver() override;
  bool await_ready() { return IsOver(); }
  void await_resume();

 private:
  std::shared_ptr<detail::Run> run_;
};

/// Until the condition holds; it is tested once a frame, from the next frame on.
class Until : public detail::Wait {
 public:
  template <std::predicate F>
  explicit Until(F&& condition) : condition_(std::forward<F>(condition)) {
    // g++ 12 destroys twice what a lambda within co_await has copied. The routine's own variables outlive the wait.
    static_assert(std::is_lvalue_reference_v<F> || std::is_trivially_destructible_v<F>,
                  "write the condition with [&]: Until([&] { return ...; })");
  }
  bool IsOver() override { return condition_(); }
  void await_resume() {}

 private:
  std::function<bool()> condition_;
};

/// Seconds of game time. 0 is the next frame.
class Seconds : public detail::TimedWait {
 public:
  explicit Seconds(float seconds) : TimedWait(Clock::Game, seconds) {}
};

/// Like Seconds, but also where the game's time stands still or runs faster.
class UnscaledSeconds : public detail::TimedWait {
 public:
  explicit UnscaledSeconds(double seconds) : TimedWait(Clock::Unscaled, seconds) {}
};

class NextFrame : public detail::Wait {
 public:
  NextFrame() {}
  bool IsOver() override { return true; }
  void await_resume() {}
};

/// Until this frame has been drawn.
class EndOfFrame : public detail::Wait {
 public:
  EndOfFrame() { when = When::EndOfFrame; }
  bool IsOver() override { return true; }
  void await_resume() {}
};

/// All routines that are under way. Behaviours start theirs here; the frame loop resumes them.
class Routines {
 public:
  /// For a routine that belongs to no object: it runs until it ends or is stopped.
  RoutineHandle Start(Routine routine);
  /// Without running it yet. `whose` says in the log who started it, should it fail.
  RoutineHandle Add(Routine routine, std::function<std::string()> whose = {});
  void Resume();            // those that wait for a frame, a time or a condition
  void ResumeEndOfFrame();  // those that wait for the end of the frame

 private:
  using Run = std::shared_ptr<detail::Run>;
  using Sleepers = std::multimap<double, Run>;  // by the time at which they wake up
  void ResumeJoined();
  void WakeUp(Sleepers& sleepers, double now);
  void LetSleep();

  std::vector<Run> runs_;  // those that are awake, in order of starting
  Sleepers sleepers_[2];   // by the clock that they wait for
  uint64_t latest_ = 0;    // number of a run
};

}  // namespace engine
