#pragma once

#include <string>
#include <string_view>
#include <utility>

namespace engine {

class Value;

/// Why the latest conversion failed, for whoever can mend it: "servers[7].urls_login: a list was expected, not a text".
///
/// What fails says what it wanted, and those around it say where that was. They all return false, so that a conversion
/// can end with one.
class ConversionError {
 public:
  static bool Of(const Value& value, std::string_view wanted);  // "number", or the name of a class
  static bool Because(std::string reason);                      // where that wouldn't say enough
  static bool In(std::string_view member);
  static bool In(size_t index);  // of a list
  static bool InArgument(size_t index);

  static std::string Message();
  static size_t Argument();  // in which it was, from 0 on
};

/// While one lives, conversions take what a script or a careless file may well mean: a number is a text, a text may be
/// a number, and nothing is an empty text or false.
class LenientConversions {
 public:
  explicit LenientConversions(bool is_loose = true) : former_(std::exchange(now, is_loose)) {}
  ~LenientConversions() { now = former_; }
  LenientConversions(const LenientConversions&) = delete;
  LenientConversions& operator=(const LenientConversions&) = delete;

  static bool Now() { return now; }

 private:
  static inline thread_local constinit bool now = false;
  bool former_;
};

}  // namespace engine
