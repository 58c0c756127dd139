#pragma once

#include <sys/types.h>

#include <cstdio>
#include <string>

namespace tests {

/// The servers of the sample's game, on free ports. Their accounts are new, and gone at the end. Those of one test
/// share them, as the servers of one machine do.
///
///     GameServer server;
///     server.Tell("refuse LOGIN_REP 2");  // build/run/server --help shows all orders
class GameServer {
 public:
  explicit GameServer(const std::string& package = "");  // whose content clients can download
  ~GameServer();

  /// Returns the answer. Throws if none comes, or the order was refused.
  std::string Tell(const std::string& order);

  int content_port = 0, login_port = 0, game_port = 0;
  const std::string accounts;  // the file

 private:
  std::string ReadLine();

  pid_t process_ = 0;
  std::FILE *orders_ = nullptr, *answers_ = nullptr;
};

}  // namespace tests
