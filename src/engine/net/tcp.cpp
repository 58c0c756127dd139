#include "engine/net/tcp.h"

#include <chrono>
#include <condition_variable>
#include <cstdlib>
#include <set>
#include <system_error>
#include <thread>

#include "engine/net/tcp_socket.h"

namespace engine {

namespace {

/// The sockets whose threads move bytes at the moment.
class OpenSockets {
 public:
  /// Never ends, for threads may outlive everything else.
  static OpenSockets& All() {
    static OpenSockets& all = *new OpenSockets;
    return all;
  }

  class Stay {
   public:
    explicit Stay(TcpSocket& socket) : socket_(socket) {
      std::lock_guard lock(All().mutex_);
      All().sockets_.insert(&socket_);
    }
    ~Stay() {
      std::lock_guard lock(All().mutex_);
      All().sockets_.erase(&socket_);
      All().left_.notify_all();
    }

   private:
    TcpSocket& socket_;
  };

  /// Closes them, and gives them a moment to send what they had to.
  void Close() {
    std::unique_lock lock(mutex_);
    for (TcpSocket* socket : sockets_) socket->Close();
    left_.wait_for(lock, std::chrono::seconds(1), [this] { return sockets_.empty(); });
  }

 private:
  std::mutex mutex_;
  std::condition_variable left_;
  std::set<TcpSocket*> sockets_;
};

void Live(TcpSocket& socket) try {
  socket.Connect();
  OpenSockets::Stay stay(socket);
  socket.Run();
} catch (const std::exception& error) {
  socket.Break(error.what());
}

class SocketTcp : public Tcp {
 public:
  std::shared_ptr<TcpConnection> Connect(const std::string& host, int port,
                                         std::unique_ptr<MessageCutter> cutter) override {
    auto socket = std::make_shared<TcpSocket>(host, port, std::move(cutter));
    try {
      // Nobody can wait for it: looking up a name takes as long as it takes.
      std::thread([socket] { Live(*socket); }).detach();
    } catch (const std::system_error& error) {
      socket->Break(error.what());
    }
    return {socket.get(), [socket](TcpSocket*) { socket->Close(); }};
  }
};

}  // namespace

std::unique_ptr<Tcp> Tcp::MakeDefault() {
  std::atexit([] { OpenSockets::All().Close(); });
  return std::make_unique<SocketTcp>();
}

}  // namespace engine
