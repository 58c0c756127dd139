#pragma once

#include <functional>
#include <list>
#include <string>
#include <string_view>
#include <thread>

namespace tests {

/// A connection of a test server, used by one thread. It ends when the other side or the server goes.
class Connection {
 public:
  explicit Connection(int socket) : socket_(socket) {}
  ~Connection();
  Connection(const Connection&) = delete;
  Connection& operator=(const Connection&) = delete;

  /// Up to "\r\n", which is left out; nothing when the connection ended.
  std::string ReadLine();
  /// So many bytes, or fewer when the connection ended.
  std::string Read(size_t count);
  std::string ReadAll();
  void Send(std::string_view bytes);
  /// From any thread.
  void End();

 private:
  bool Receive();

  int socket_;
  std::string received_;  // and not yet read
};

/// A free TCP port on the loopback address.
class Port {
 public:
  Port();
  ~Port();
  Port(const Port&) = delete;
  Port& operator=(const Port&) = delete;

  int number() const { return number_; }
  /// The socket of the next connection; -1 when the port was closed.
  int Accept();
  void Close();

 private:
  int socket_, number_;
};

/// Serves each connection to a port by a call on a thread of its own.
class LoopbackServer {
 public:
  explicit LoopbackServer(std::function<void(Connection&)> serve);
  ~LoopbackServer();

  int port() const { return port_.number(); }

 private:
  struct Guest {
    explicit Guest(int socket) : connection(socket) {}
    Connection connection;
    std::thread thread;
  };
  void Run();

  std::function<void(Connection&)> serve_;
  Port port_;
  std::list<Guest> guests_;  // of the thread, until it has ended
  std::thread thread_;
};

}  // namespace tests
