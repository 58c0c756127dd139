#pragma once

#include <memory>
#include <string>
#include <thread>

#include "tools/server/game/game_server.h"

namespace httplib {
class Server;
}

namespace server {

/// Plays the content server for as long as it lives: it has what stands in `server/` of the game's sources, and below
/// each server group the content of a package, or what was published for it since.
class ContentServer {
 public:
  /// The server lists that it gives to clients name the ports of the game. Without a package it has no content.
  ContentServer(const std::string& sample, const std::string& package, int port, GamePorts game);
  ~ContentServer();

  int port() const { return port_; }

 private:
  const std::unique_ptr<httplib::Server> server_;
  int port_ = 0;
  std::thread thread_;
};

}  // namespace server
