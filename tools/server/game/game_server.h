#pragma once

namespace server {

/// Where the login server and the game server listen.
struct GamePorts {
  int login = 0, game = 0;
};

/// Plays the login server and the game server. It can't answer yet.
class GameServer {
 public:
  GameServer(int login_port, int game_port) : ports_{login_port, game_port} {}
  GamePorts ports() const { return ports_; }

 private:
  GamePorts ports_;
};

}  // namespace server
