#pragma once

#include <exception>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/service.h"

namespace engine {

enum class LogLevel { Info, Warning, Error };

/// The engine's log: lines for whoever runs or mends the client. They go to the terminal, or to a sink that a test or a
/// tool sets. May be called from any thread.
class Log {
 public:
  using Sink = std::function<void(LogLevel level, const std::string& line)>;

  void Info(std::string_view line) { Write(LogLevel::Info, line); }
  void Warning(std::string_view line) { Write(LogLevel::Warning, line); }
  void Error(std::string_view line) { Write(LogLevel::Error, line); }
  /// What was thrown, and what was going on.
  void Exception(std::string_view during, std::exception_ptr thrown = std::current_exception());

  void Write(LogLevel level, std::string_view line);
  /// Replaces the terminal; an empty sink brings it back. Returns the former one.
  Sink SetSink(Sink sink);

 private:
  Sink sink_;
};

/// Runs a call that mustn't take others down with it: what it throws goes to the log. Returns whether it ended well.
/// `during` says what was going on: a text, or a function that returns one and is only called for an error.
template <class During, class F>
bool Guard(const During& during, F&& call) {
  try {
    call();
    return true;
  } catch (...) {
    if constexpr (std::is_invocable_v<During>)
      The<Log>().Exception(during());
    else
      The<Log>().Exception(during);
    return false;
  }
}

}  // namespace engine
