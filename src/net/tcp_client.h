#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/routine/routine.h"
#include "net/packet/rc4.h"

namespace engine {
class TcpConnection;
}

namespace pelm {

/// Sends packets to one server, and receives them. It may connect again and again.
class TcpClient {
 public:
  TcpClient(std::string host, int port, std::string key);
  ~TcpClient();

  /// Tries it up to five times, after pauses that grow. Returns whether it is connected in the end.
  engine::RoutineOf<bool> Connect();
  bool Connected() const;
  /// Why the last attempt has failed, or how the connection has ended. For the log.
  std::string HowItEnded() const;

  /// A frame from PackFrame. Without a connection nothing happens.
  void Send(std::string frame);
  /// The oldest packet that has arrived; it lasts until the next call. Those from before the end are still there after
  /// it, until it connects again.
  std::optional<std::string_view> DequeuePacket();
  /// The server still gets what was sent.
  void Close();

 private:
  engine::RoutineOf<bool> ConnectAsync();

  const std::string host_;
  const int port_;
  const std::string key_;  // shared with the server
  std::shared_ptr<engine::TcpConnection> connection_;
  RC4 sending_;  // begins anew with each connection
};

}  // namespace pelm
