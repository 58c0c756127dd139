#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string_view>

namespace pelm {

/// The cipher of the game connection. It changes bytes in place, and the same key brings them back. Each direction has
/// a stream of its own, which goes on from frame to frame.
class RC4 {
 public:
  explicit RC4(std::string_view key);  // throws std::invalid_argument if it is empty
  void Crypt(std::span<char> bytes);

 private:
  std::array<uint8_t, 256> state_;
  uint8_t x_ = 0, y_ = 0;
};

}  // namespace pelm
