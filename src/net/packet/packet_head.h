#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace pelm {

/// What every packet of the game connection begins with.
struct PacketHead {
  static constexpr int Length = 6;  // in bytes: three numbers of 16 bits, the lower byte first

  uint16_t _id = 0;   // which message the body is
  uint16_t _seq = 0;  // the packet's own number
  uint16_t _ack = 0;  // that of the last packet that its sender has received

  std::string ToArray() const;
  /// Reads it from the start of a packet. Throws std::out_of_range if that is too short.
  void ParseFromArray(std::string_view packet);
};

}  // namespace pelm
