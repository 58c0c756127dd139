/*
 * Mixes the key into a table and combines bytes with the stream drawn from it by XOR, so one call
 * serves both directions.
 */
#include "net/packet/rc4.h"

#include <numeric>
#include <stdexcept>
#include <utility>

namespace pelm {

RC4::RC4(std::string_view key) {
  if (key.empty()) throw std::invalid_argument("A cipher needs a key");
  std::iota(state_.begin(), state_.end(), uint8_t{0});
  for (int i = 0, j = 0; i < 256; ++i) {
    j = (j + state_[i] + static_cast<uint8_t>(key[i % key.size()])) & 0xFF;
    std::swap(state_[i], state_[j]);
  }
}

void RC4::Crypt(std::span<char> bytes) {
  for (char& byte : bytes) {
    // x_ and y_ wrap from 255 to 0 and persist between calls, so a skipped byte would garble what
    // follows.
    y_ = static_cast<uint8_t>(y_ + state_[++x_]);
    std::swap(state_[x_], state_[y_]);
    byte = static_cast<char>(byte ^ state_[static_cast<uint8_t>(state_[x_] + state_[y_])]);
  }
}

}  // namespace pelm
