/*
 * Accepts connections on a free loopback port with one thread and serves each on another. What
 * arrives is buffered, so that lines and counted bytes can be read in turn from one stream.
 * Threads that block on a socket are woken by shutdown; the server's sockets are closed only after
 * its threads have been joined.
 */
#include "tests/support/loopback.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>
#include <utility>

namespace tests {

Connection::~Connection() { close(socket_); }

bool Connection::Receive() {
  char buffer[4096];
  ssize_t count = recv(socket_, buffer, sizeof buffer, 0);
  if (count > 0) received_.append(buffer, static_cast<size_t>(count));
  return count > 0;
}

std::string Connection::ReadLine() {
  size_t end;
  // A line may come in pieces, even with "\r" and "\n" apart, so the whole buffer is searched
  // after each piece.
  while ((end = received_.find("\r\n")) == received_.npos) {
    if (!Receive()) return {};
  }
  std::string line = received_.substr(0, end);
  received_.erase(0, end + 2);
  return line;
}

std::string Connection::Read(size_t count) {
  while (received_.size() < count && Receive()) continue;
  std::string bytes = received_.substr(0, count);
  received_.erase(0, count);
  return bytes;
}

std::string Connection::ReadAll() {
  while (Receive()) continue;
  return std::exchange(received_, {});
}

void Connection::Send(std::string_view bytes) {
  while (!bytes.empty()) {
    // May take only a part of the bytes, hence the loop. Without MSG_NOSIGNAL a client that has
    // gone would end the test process by SIGPIPE.
    ssize_t count = send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (count <= 0) return;
    bytes.remove_prefix(static_cast<size_t>(count));
  }
}

void Connection::End() { shutdown(socket_, SHUT_RDWR); }

Port::Port() : socket_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  auto* plain = reinterpret_cast<sockaddr*>(&address);
  socklen_t size = sizeof address;
  // The port in the address is still 0, which lets the system choose a free one; getsockname then
  // tells which.
  if (bind(socket_, plain, size) || listen(socket_, 64) || getsockname(socket_, plain, &size)) {
    throw std::runtime_error("No port for a test server");
  }
  number_ = ntohs(address.sin_port);
}

Port::~Port() { close(socket_); }

int Port::Accept() { return accept4(socket_, nullptr, nullptr, SOCK_CLOEXEC); }

void Port::Close() { shutdown(socket_, SHUT_RDWR); }

LoopbackServer::LoopbackServer(std::function<void(Connection&)> serve)
    : serve_(std::move(serve)), thread_([this] { Run(); }) {}

void LoopbackServer::Run() {
  for (int socket; (socket = port_.Accept()) >= 0;) {
    // A list leaves its elements in place as it grows, and the guest's thread keeps a reference to
    // this one.
    Guest& guest = guests_.emplace_back(socket);
    guest.thread = std::thread([this, &guest] {
      serve_(guest.connection);
      // The socket stays open until the server is destroyed, so this is what tells the client that
      // nothing more will come.
      guest.connection.End();
    });
  }
}

LoopbackServer::~LoopbackServer() {
  // The order matters: once Run has ended no guest can be added, and each connection is ended
  // before the joins, which would otherwise wait for clients that stay silent.
  port_.Close();
  thread_.join();
  for (Guest& guest : guests_) guest.connection.End();
  for (Guest& guest : guests_) guest.thread.join();
}

}  // namespace tests
