/*
 * Measures wall time and processor time, and reports through DebugLog, so nothing is written while
 * that log is off, though the action still runs. Time measures one function that is run
 * repeatedly; StartTime and StopTime are a pair joined by a number, with the open timers kept in a
 * map.
 */
#include "config/log/code_timer.h"

#include <ctime>
#include <map>

#include "config/log/debug_log.h"
#include "engine/base/clock.h"

namespace pelm {

static double Milliseconds() { return engine::The<engine::Clock>().RealTime() * 1000; }

static int64_t ProcessorNanoseconds() {
  std::timespec time{};
  // This clock counts the calling thread alone: waiting, and work that the action hands to other
  // threads, don't show in it.
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return time.tv_sec * 1'000'000'000 + time.tv_nsec;
}

void CodeTimer::Time(const std::string& name, int count, const std::function<void()>& action) {
  if (name.empty() || !action) return;
  DebugLog::LogFormat(name);

  const double start = Milliseconds();
  const int64_t processor_start = ProcessorNanoseconds();
  for (int i = 0; i < count; ++i) action();
  const int64_t processor = ProcessorNanoseconds() - processor_start;
  const auto elapsed = static_cast<int64_t>(Milliseconds() - start);

  // A count of 0 or less runs nothing and must not be divided by. The division drops the rest: 7
  // ms for 10 runs gives 0 ms each, which is why the processor time is in nanoseconds.
  const auto once = [&](int64_t all) { return count > 0 ? all / count : 0; };
  DebugLog::LogFormat("\tTime Elapsed:\t\t{0:N0}ms", elapsed);
  DebugLog::LogFormat("\tTime Elapsed (one time):{0:N0}ms", once(elapsed));
  DebugLog::LogFormat("\tCPU time:\t\t{0:N0}ns", processor);
  DebugLog::LogFormat("\tCPU time (one time):\t{0:N0}ns", once(processor));
}

struct RunningTimer {
  std::string name;
  double start;
};
static std::map<int, RunningTimer> running;
static int latest_timer = 0;

int CodeTimer::StartTime(const std::string& name) {
  // Numbers begin at 1, so 0 can stand for no timer.
  running[++latest_timer] = {name, Milliseconds()};
  return latest_timer;
}

void CodeTimer::StopTime(int timer) {
  // Taking the entry out of the map makes a second stop of the same timer do nothing.
  if (const auto stopped = running.extract(timer)) {
    DebugLog::LogFormat("{0}: {1:0.000}ms", stopped.mapped().name, Milliseconds() - stopped.mapped().start);
  }
}

}  // namespace pelm
