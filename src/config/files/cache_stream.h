#pragma once

#include <istream>
#include <string>

namespace pelm {

/// One buffer for reading whole files one after the other. On the main thread only.
class CacheStream {
 public:
  static constexpr int BufferBytes = 1 << 20;  // its room at first; it grows with the largest file

  /// The rest of the source, until the next call or Clear. Null if nothing is left, or not all of it can be read.
  static const std::string* Read(std::istream* source);

  static std::string& Stream();
  static bool IsBusy() { return is_busy_; }
  static void Clear();  // gives the memory back

 private:
  static inline bool is_busy_ = false;
};

}  // namespace pelm
