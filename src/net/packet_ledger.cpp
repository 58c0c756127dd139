#include "net/packet_ledger.h"

namespace pelm {

/// Numbers begin anew after 65,535, so the nearer way round tells which came first.
static bool Covers(uint16_t received, uint16_t number) { return static_cast<uint16_t>(received - number) < 32768; }

PacketHead PacketLedger::NextHead(uint16_t id) const {
  return {id, is_uncounted_ ? uint16_t{1} : static_cast<uint16_t>(sent_ + 1), received_};
}

bool PacketLedger::Enter(PacketData packet, bool is_request) {
  const bool goes_out = !is_request || !holds_back_;
  if (goes_out && !is_uncounted_) ++sent_;
  if (!is_request) return goes_out;
  requests_.push_back(std::move(packet));
  if (goes_out) ++numbered_;
  return goes_out;
}

void PacketLedger::OnReceived(const PacketHead& head) {
  received_ = head._seq;
  for (; numbered_ > 0 && Covers(head._ack, requests_.front()._head._seq); --numbered_) requests_.pop_front();
  if (!awaits_count_) return;
  awaits_count_ = false;
  sent_ = head._ack;
  numbered_ = 0;  // what is left was lost, and its numbers are free
}

void PacketLedger::SendAgain(const std::function<void(const PacketData&)>& send) {
  holds_back_ = false;
  numbered_ = requests_.size();
  for (PacketData& packet : requests_) {
    packet._head = NextHead(packet._head._id);
    ++sent_;
    send(packet);
  }
}

}  // namespace pelm
