#pragma once

#include <string>
#include <string_view>

#include "engine/data/format.h"

namespace pelm {

/// A text that grows in place, also in the middle of an expression:
///
///     std::string bundle = StringJoiner("lua/") + module + "_" + 64;
class StringJoiner {
 public:
  StringJoiner() = default;
  StringJoiner(std::string text) : text_(std::move(text)) {}
  StringJoiner(const char* text) : text_(text) {}

  operator const std::string&() const { return text_; }
  const std::string& ToString() const { return text_; }
  int Length() const;  // in UTF-16 units

  /// Appends to this very joiner.
  StringJoiner& operator+(const engine::FormatArgument& thing);
  /// Within `count` bytes from `start`. Throws std::out_of_range if they aren't there.
  StringJoiner& Replace(std::string_view old, std::string_view fresh, size_t start = 0,
                        size_t count = std::string::npos);
  StringJoiner& Replace(char old, char fresh, size_t start = 0, size_t count = std::string::npos) {
    return Replace(std::string_view(&old, 1), std::string_view(&fresh, 1), start, count);
  }
  StringJoiner ToLower() const;  // another one

 private:
  std::string text_;
};

/// For texts that are built without a joiner.
struct StringBuilderExtension {
  static void Clear(std::string& builder) { std::string().swap(builder); }  // gives the memory back, too
};

}  // namespace pelm
