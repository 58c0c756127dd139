#pragma once

#include <functional>
#include <list>
#include <vector>

#include "tools/server/game/link.h"

namespace server {

/// The ports that clients come to, and their connections.
class Network {
 public:
  explicit Network(std::string key) : key_(std::move(key)) {}

  /// Returns the port's number; 0 asks for a free one.
  int Open(int port);

  std::function<void(Link& link, const pelm::PacketData& packet)> on_packet;
  std::function<void(Link& link)> on_end;  // of the connection

  /// Waits until something happens, but no longer than until `end`. Returns the file that has something to read, or -1.
  int Step(const std::vector<int>& files, Time::time_point end);
  /// Ends the connection without a word.
  void Drop(Link& link);

  std::list<Link> links;

 private:
  struct Door {
    engine::Descriptor socket;
    int port;
  };
  void Greet(const Door& door);
  bool CanGreet() const { return Time::now() >= greets_again_; }
  bool Listen(Link& link);

  std::string key_;
  std::vector<Door> doors_;
  Time::time_point greets_again_;
};

}  // namespace server
