#pragma once

#include <cstdint>
#include <deque>
#include <functional>

#include "net/packet/packet_data.h"

namespace pelm {

/// Numbers the packets to the other side of a connection, and keeps the requests until it says that it has them. So
/// they survive a connection that drops: on the next one the other side tells the last number that it got, and what
/// came after is sent again.
class PacketLedger {
 public:
  using Sender = std::function<void(const PacketData&)>;
  explicit PacketLedger(Sender send) : send_(std::move(send)) {}

  /// A request may have to wait: for the connection, or because too many are under way. Throws std::length_error if the
  /// message is too long for a packet.
  void Send(uint16_t id, std::string body, bool is_request);
  void OnReceived(const PacketHead& head);
  size_t Size() const { return size_; }  // bytes of the requests that the other side hasn't got yet, as far as we know

  // ---- A connection drops, and another one takes its place.
  void HoldBack() { holds_back_ = true; }
  void AwaitTheirCount() { awaits_count_ = true; }        // with the next packet that arrives
  void UseFirstNumber(bool yes) { is_uncounted_ = yes; }  // for a packet that the other side doesn't count
  void SendAgain();                                       // what it hasn't got, and what was held back

  void Clear() { *this = PacketLedger(std::move(send_)); }

 private:
  void Number(PacketHead& head);
  void SendWaiting();

  Sender send_;
  uint16_t sent_ = 0, received_ = 0;  // the latest numbers
  std::deque<PacketData> requests_;
  size_t numbered_ = 0;  // so many of them, from the front, are under way
  size_t size_ = 0;
  bool holds_back_ = false, awaits_count_ = false, is_uncounted_ = false;
};

}  // namespace pelm
