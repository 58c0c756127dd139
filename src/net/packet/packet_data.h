#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "net/packet/packet_head.h"

namespace pelm {

/// A packet: its head, and a message as ProtoSerializer writes it.
struct PacketData {
  PacketData(PacketHead head, std::string body) : _head(head), _body(std::move(body)) {}
  /// Throws std::out_of_range if that is too short for a head.
  explicit PacketData(std::string_view packet) {
    _head.ParseFromArray(packet);
    _body = packet.substr(PacketHead::Length);
  }

  PacketHead _head;
  std::string _body;

  std::string ToArray() const { return _head.ToArray() + _body; }
};

}  // namespace pelm
