#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/service.h"

namespace engine {

/// Finds the messages in the bytes of a connection. Only the connection's own thread calls it, so it may take its time.
class MessageCutter {
 public:
  virtual ~MessageCutter() = default;
  virtual void Add(std::string_view bytes) = 0;        // what has arrived
  virtual std::optional<std::string_view> Next() = 0;  // the next message; empty while only a part of it is there
};

/// A connection to a server, from the attempt to its end. It ends with its last holder.
class TcpConnection {
 public:
  enum class State {
    LookingUp,  // where the host is
    Connecting,
    Open,
    Closed,  // one of the two sides has ended it
    Broken,  // it was lost, or never there; Error says why
  };
  virtual ~TcpConnection() = default;

  virtual State GetState() const = 0;
  virtual std::string Error() const = 0;

  /// Sends all of it after what was sent before, and nobody has to wait for that. Unless it is open, nothing happens.
  virtual void Send(std::string_view bytes) = 0;
  /// The oldest message that nobody has taken yet; it lasts until the next call. What came before the end is still
  /// there after it.
  virtual std::optional<std::string_view> Receive() = 0;
  /// Ends it. The other side still gets what was sent, as far as it takes that within two seconds.
  virtual void Close() = 0;
};

/// Where connections come from. Tests put another source in its place.
class Tcp {
 public:
  static std::unique_ptr<Tcp> MakeDefault();
  virtual ~Tcp() = default;

  /// Begins an attempt to reach a host, by its name or address. It has no time limit: a caller that has waited long
  /// enough lets the connection go.
  virtual std::shared_ptr<TcpConnection> Connect(const std::string& host, int port,
                                                 std::unique_ptr<MessageCutter> cutter) = 0;
};

}  // namespace engine
