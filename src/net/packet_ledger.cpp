#include "net/packet_ledger.h"

#include <stdexcept>

#include "engine/data/format.h"
#include "net/packet/frame.h"

namespace pelm {

/// Numbers begin anew after 65,535, so the nearer way round tells which came first.
static bool Covers(uint16_t received, uint16_t number) { return static_cast<uint16_t>(received - number) < 32768; }

/// Fewer than half of all numbers, since packets that are no requests use them up, too.
static constexpr uint16_t kMostUnderWay = 30'000;

void PacketLedger::Number(PacketHead& head) {
  head._seq = is_uncounted_ ? uint16_t{1} : ++sent_;
  head._ack = received_;
}

void PacketLedger::Send(uint16_t id, std::string body, bool is_request) {
  PacketData packet({id, 0, 0}, std::move(body));
  if (!FitsIntoFrame(packet)) {
    throw std::length_error(engine::Format("Message {0} is too long for a packet: {1} bytes", id, packet._body.size()));
  }
  if (!is_request) {
    Number(packet._head);
    return send_(packet);
  }
  size_ += packet._body.size();
  requests_.push_back(std::move(packet));
  SendWaiting();
}

void PacketLedger::SendWaiting() {
  const auto has_room = [this] {
    return numbered_ == 0 || static_cast<uint16_t>(sent_ - requests_.front()._head._seq) < kMostUnderWay;
  };
  while (!holds_back_ && numbered_ < requests_.size() && has_room()) {
    PacketData& packet = requests_[numbered_++];
    Number(packet._head);
    send_(packet);
  }
}

void PacketLedger::OnReceived(const PacketHead& head) {
  received_ = head._seq;
  for (; numbered_ > 0 && Covers(head._ack, requests_.front()._head._seq); --numbered_) {
    size_ -= requests_.front()._body.size();
    requests_.pop_front();
  }
  if (awaits_count_) {
    awaits_count_ = false;
    sent_ = head._ack;
    numbered_ = 0;  // what is left was lost, and its numbers are free
  }
  SendWaiting();
}

void PacketLedger::SendAgain() {
  holds_back_ = false;
  numbered_ = 0;
  SendWaiting();
}

}  // namespace pelm
