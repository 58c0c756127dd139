#pragma once

#include <chrono>
#include <deque>
#include <optional>
#include <string>

#include "engine/net/descriptor.h"
#include "net/packet/frame.h"
#include "net/packet/packet_data.h"

namespace server {

class Visit;
using Time = std::chrono::steady_clock;

/// A client's connection. It never waits.
class Link {
 public:
  Link(engine::Descriptor socket, int port, std::string_view key);

  int socket() const { return socket_.number(); }
  int port() const { return port_; }  // that the client came to

  bool Receive();  // false at the end
  std::optional<pelm::PacketData> Next();

  void Send(const pelm::PacketData& packet, Time::duration delay = {});
  void Leave() { is_leaving_ = true; }            // once all is sent
  size_t Unsent() const { return unsent_size_; }  // bytes that the client hasn't taken yet
  void Write(Time::time_point now);
  /// When there will be something to write.
  Time::time_point Due() const;

  Visit* visit = nullptr;  // to which it belongs since the login
  bool is_over = false;

 private:
  struct Frame {
    Time::time_point due;
    std::string bytes;
  };

  engine::Descriptor socket_;
  int port_;
  pelm::FrameReader reader_;
  pelm::RC4 cipher_;
  std::deque<Frame> unsent_;
  size_t unsent_size_ = 0;
  bool is_leaving_ = false;
};

}  // namespace server
