/*
 * Writes and reads the head byte by byte, so the result doesn't depend on the processor's byte
 * order.
 */
#include "net/packet/packet_head.h"

#include <stdexcept>

namespace pelm {

std::string PacketHead::ToArray() const {
  std::string bytes;
  for (const uint16_t number : {_id, _seq, _ack}) {
    bytes += static_cast<char>(number & 0xFF);
    bytes += static_cast<char>(number >> 8);
  }
  return bytes;
}

void PacketHead::ParseFromArray(std::string_view packet) {
  if (packet.size() < Length) throw std::out_of_range("A packet ends within its head");
  const auto number = [&](int at) {
    // Bytes 0x34 0x12 give 0x1234. Without the inner casts, a negative char would set the upper
    // bits.
    return static_cast<uint16_t>(static_cast<uint8_t>(packet[at]) | static_cast<uint8_t>(packet[at + 1]) << 8);
  };
  _id = number(0);
  _seq = number(2);
  _ack = number(4);
}

}  // namespace pelm
