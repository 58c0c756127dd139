#pragma once

#include <string>

namespace pelm {

/// A server that the player can choose.
struct ServerEntry {
  int serverId = 0;
  std::string serverName;
  int serverState = 0;  // as the server list has it
};

}  // namespace pelm
