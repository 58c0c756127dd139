#pragma once

#include <string>

#include "tools/server/game/hall.h"
#include "tools/server/game/login_desk.h"
#include "tools/server/game/network.h"

namespace engine {
class Words;
}

namespace server {

/// Where the login server and the game server listen.
struct GamePorts {
  int login = 0, game = 0;
};

/// Plays the login server and the game server.
class GameServer {
 public:
  /// The connection's key and the world's scripts are the sample's. Accounts and roles are kept in a file.
  GameServer(const std::string& sample, const std::string& accounts, GamePorts ports);
  GamePorts ports() const { return ports_; }

  /// Until the file `end` has something to read. Meanwhile it takes orders from the standard input, one on each line.
  void Run(int end);
  static const char* const kOrders;

 private:
  void Answer(const std::string& order);
  std::string Obey(const engine::Words& words);

  Manners manners_;
  Accounts accounts_;
  const Tickets tickets_;
  Network network_;
  World world_;
  LoginDesk desk_;
  Hall hall_;
  GamePorts ports_;
};

}  // namespace server
