#pragma once

#include <cstdint>
#include <deque>
#include <functional>

#include "net/packet/packet_data.h"

namespace pelm {

/// Numbers the packets to a server, and keeps the requests until the server says that it has them. So they survive a
/// connection that drops: on the next one the server tells the last number that it got, and what came after is sent
/// again.
class PacketLedger {
 public:
  /// With the number that the next packet gets.
  PacketHead NextHead(uint16_t id) const;
  /// Whether the packet is to be sent. Requests aren't while they are held back, and get their numbers later.
  bool Enter(PacketData packet, bool is_request);
  void OnReceived(const PacketHead& head);

  // ---- A connection drops, and another one takes its place.
  void HoldBack() { holds_back_ = true; }
  void AwaitServersCount() { awaits_count_ = true; }                   // with the next packet that arrives
  void UseFirstNumber(bool yes) { is_uncounted_ = yes; }               // for a packet that the server doesn't count
  void SendAgain(const std::function<void(const PacketData&)>& send);  // what it hasn't got, and what was held back

  void Clear() { *this = PacketLedger(); }

 private:
  uint16_t sent_ = 0, received_ = 0;  // the latest numbers
  std::deque<PacketData> requests_;   // that the server hasn't got yet, as far as we know
  size_t numbered_ = 0;               // so many of them, from the front
  bool holds_back_ = false, awaits_count_ = false, is_uncounted_ = false;
};

}  // namespace pelm
