#pragma once

#include <functional>
#include <string>

namespace pelm {

/// Measures what code costs, and writes it to the client's log.
class CodeTimer {
 public:
  /// Runs the action so many times: how long it takes, and how much of that the processor works for this thread.
  static void Time(const std::string& name, int count, const std::function<void()>& action);

  /// For what can't be put into one function. Stopping it writes the time.
  static int StartTime(const std::string& name);
  static void StopTime(int timer);  // one that doesn't run is nothing
};

}  // namespace pelm
