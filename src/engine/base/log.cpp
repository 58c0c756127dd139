/*
 * Sends a line to the copy sink, unless the thread holds a WithoutLogCopy, and then to the sink
 * that was set or else to the terminal. One mutex guards both sinks. The counter belongs to its
 * thread and so needs no lock.
 */
#include "engine/base/log.h"

#include <cstdio>
#include <mutex>

#include "engine/base/log_copy.h"

namespace engine {

static std::mutex mutex;
static thread_local int without_copy = 0;

/// Never destroyed, for until the end somebody may write.
static Log::Sink& Copy() {
  static Log::Sink& copy = *new Log::Sink;
  return copy;
}

void SetLogCopy(Log::Sink copy) {
  std::lock_guard lock(mutex);
  Copy() = std::move(copy);
}

WithoutLogCopy::WithoutLogCopy() { ++without_copy; }
WithoutLogCopy::~WithoutLogCopy() { --without_copy; }

void Log::Exception(std::string_view during, std::exception_ptr thrown) {
  std::string what = "unknown error";
  try {
    if (thrown) std::rethrow_exception(thrown);
  } catch (const std::exception& error) {
    what = error.what();
  } catch (...) {
  }
  Error(std::string(during) + ": " + what);
}

void Log::Write(LogLevel level, std::string_view line) {
  Sink sink, second;
  {
    // The sinks are copied under the lock and called after it, so a sink may itself write to the
    // log or set a sink without a deadlock.
    std::lock_guard lock(mutex);
    sink = sink_;
    if (without_copy == 0) second = Copy();
  }
  if (second) second(level, std::string(line));
  if (sink) return sink(level, std::string(line));
  static constexpr const char* prefixes[] = {"", "Warning: ", "Error: "};
  std::string text = prefixes[static_cast<int>(level)] + std::string(line) + "\n";
  std::fwrite(text.data(), 1, text.size(), level == LogLevel::Info ? stdout : stderr);
  if (level == LogLevel::Info) std::fflush(stdout);
}

Log::Sink Log::SetSink(Sink sink) {
  std::lock_guard lock(mutex);
  return std::exchange(sink_, std::move(sink));
}

}  // namespace engine
