#pragma once

#include <array>
#include <atomic>
#include <mutex>

#include "engine/data/binary.h"
#include "engine/net/descriptor.h"
#include "engine/net/tcp.h"

struct addrinfo;

namespace engine {

/// A connection over a socket. A thread of its own looks the host up, connects, and moves the bytes.
class TcpSocket : public TcpConnection {
 public:
  TcpSocket(std::string host, int port, std::unique_ptr<MessageCutter> cutter);

  // For the main thread.
  State GetState() const override { return state_; }
  std::string Error() const override;
  void Send(std::string_view bytes) override;
  std::optional<std::string_view> Receive() override;
  void Close() override;

  // For its own thread, in this order.
  void Connect();
  void Run();                          // until the end
  void Break(const std::string& why);  // if it comes early

 private:
  Descriptor ConnectTo(const addrinfo& address, int patience, std::string& problem);
  std::optional<std::string_view> Exchange(bool reads, int milliseconds);  // empty at the end
  bool HandOver();
  int Wait(int socket, int events, int milliseconds);
  void Wake() const;
  void Write();  // with the lock

  const std::string host_;
  const int port_;
  const std::unique_ptr<MessageCutter> cutter_;
  const Descriptor wake_;  // what the thread waits for besides the socket
  std::array<char, 1 << 16> buffer_;

  mutable std::mutex mutex_;  // what is atomic may be read without it
  std::atomic<State> state_ = State::LookingUp;
  std::string error_;
  Descriptor socket_;
  std::string unsent_;
  std::atomic<bool> has_unsent_ = false;
  bool is_leaving_ = false;  // after what is unsent

  std::mutex received_mutex_;
  BinaryWriter received_;                  // messages, each after its size
  std::atomic<size_t> received_size_ = 0;  // of all of them
  std::string taken_;                      // from there, by the main thread alone
  BinaryReader untouched_{taken_};         // the rest of these
};

}  // namespace engine
