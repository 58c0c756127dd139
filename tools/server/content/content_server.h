#pragma once

#include <string>

#include "tools/server/game/game_server.h"

namespace server {

/// Plays the content server for as long as it lives. It can't answer yet.
class ContentServer {
 public:
  /// The server list that it gives to clients names the ports of the game.
  ContentServer(const std::string& /*sample*/, int port, GamePorts /*game*/) : port_(port) {}
  int port() const { return port_; }

 private:
  int port_;
};

}  // namespace server
