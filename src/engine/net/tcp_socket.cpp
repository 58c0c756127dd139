#include "engine/net/tcp_socket.h"

#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

namespace engine {

using Time = std::chrono::steady_clock;
using std::chrono::milliseconds;

static constexpr int kForever = -1;
static constexpr int kPatience = 500;             // milliseconds for an address, if there is another one to try
static constexpr milliseconds kLettingOut{2000};  // at most, for what was sent before the end
static constexpr size_t kMostReceived = 4 << 20;  // bytes for the main thread; then the server has to wait for it
static constexpr int kSize = 4;                   // bytes for the size of a message

static std::string Text(int error) { return std::generic_category().message(error); }

TcpSocket::TcpSocket(std::string host, int port, std::unique_ptr<MessageCutter> cutter)
    : host_(std::move(host)), port_(port), cutter_(std::move(cutter)), wake_(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {}

std::string TcpSocket::Error() const {
  std::lock_guard lock(mutex_);
  return error_;
}

void TcpSocket::Wake() const {
  const uint64_t one = 1;
  static_cast<void>(!write(wake_.number(), &one, sizeof one));  // if it can't be written it is awake already
}

int TcpSocket::Wait(int socket, int events, int milliseconds) {
  pollfd files[] = {{events ? socket : -1, static_cast<short>(events), 0}, {wake_.number(), POLLIN, 0}};
  poll(files, 2, milliseconds);
  uint64_t calls;
  if (files[1].revents) static_cast<void>(!read(wake_.number(), &calls, sizeof calls));
  return files[0].revents;
}

// ---- Connecting

void TcpSocket::Connect() {
  addrinfo wanted{};
  wanted.ai_socktype = SOCK_STREAM;
  addrinfo* found = nullptr;
  if (int error = getaddrinfo(host_.c_str(), std::to_string(port_).c_str(), &wanted, &found)) {
    return Break(error == EAI_SYSTEM ? Text(errno) : gai_strerror(error));
  }
  const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> addresses(found, freeaddrinfo);
  State before = State::LookingUp;
  state_.compare_exchange_strong(before, State::Connecting);  // unless it was closed meanwhile

  std::string problem;
  for (const addrinfo* address = found; address && state_ == State::Connecting; address = address->ai_next) {
    Descriptor socket = ConnectTo(*address, address->ai_next ? kPatience : kForever, problem);
    if (socket.number() < 0) continue;
    std::lock_guard lock(mutex_);
    if (state_ != State::Connecting) return;  // nobody wants it any more
    socket_ = std::move(socket);
    state_ = State::Open;
    return;
  }
  Break(problem);
}

Descriptor TcpSocket::ConnectTo(const addrinfo& address, int patience, std::string& problem) {
  Descriptor socket(::socket(address.ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
  const int yes = 1;
  setsockopt(socket.number(), IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
  int error = connect(socket.number(), address.ai_addr, address.ai_addrlen) == 0 ? 0 : errno;
  if (error == EINPROGRESS) {
    socklen_t size = sizeof error;
    if (!Wait(socket.number(), POLLOUT, patience))
      error = ETIMEDOUT;  // or it was closed meanwhile
    else if (getsockopt(socket.number(), SOL_SOCKET, SO_ERROR, &error, &size) != 0)
      error = errno;
  }
  if (!error) return socket;
  problem = Text(error);
  return Descriptor();
}

// ---- Sending

void TcpSocket::Send(std::string_view bytes) {
  std::lock_guard lock(mutex_);
  if (state_ != State::Open) return;
  const bool was_waiting = !unsent_.empty();
  unsent_ += bytes;
  if (was_waiting) return;
  Write();  // most of the time the system takes it at once
  if (has_unsent_) Wake();
}

/// Gives the system what it takes at the moment, and the end after it.
void TcpSocket::Write() {
  if (!unsent_.empty()) {
    const ssize_t sent = send(socket_.number(), unsent_.data(), unsent_.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
    if (sent >= 0) {
      unsent_.erase(0, static_cast<size_t>(sent));
    } else if (errno != EAGAIN && errno != EINTR) {
      // What has arrived can still be read, and then it is over.
      error_ = Text(errno);
      unsent_.clear();
      shutdown(socket_.number(), SHUT_RDWR);
    }
  }
  has_unsent_ = !unsent_.empty();
  if (is_leaving_ && !has_unsent_) shutdown(socket_.number(), SHUT_WR);
}

void TcpSocket::Close() {
  std::lock_guard lock(mutex_);
  if (state_ == State::Open) {
    is_leaving_ = true;
    Write();
  }
  if (state_ != State::Broken) state_ = State::Closed;
  Wake();
}

// ---- Receiving

std::optional<std::string_view> TcpSocket::Receive() {
  if (untouched_.Rest().empty()) {
    std::lock_guard lock(received_mutex_);
    taken_ = std::exchange(received_.bytes, {});
    untouched_ = BinaryReader(taken_);
    if (received_size_.exchange(0) >= kMostReceived) Wake();
    if (taken_.empty()) return {};
  }
  return untouched_.Text(kSize);
}

/// Gives the main thread what has arrived. False while it doesn't keep up.
bool TcpSocket::HandOver() {
  while (received_size_ < kMostReceived) {
    const std::optional<std::string_view> message = cutter_->Next();
    if (!message) return true;
    std::lock_guard lock(received_mutex_);
    received_.Text(*message, kSize);
    received_size_ = received_.bytes.size();
  }
  return false;
}

// ---- The life of an open connection

void TcpSocket::Run() {
  while (state_ == State::Open) {
    const bool has_room = HandOver();
    if (std::optional<std::string_view> bytes = Exchange(has_room, kForever)) cutter_->Add(*bytes);
  }
  // What was sent has to get there. Nobody wants what arrives now, but a connection that ends with unread bytes would
  // take back its own.
  for (const auto end = Time::now() + kLettingOut; is_leaving_;) {
    const auto rest = std::chrono::duration_cast<milliseconds>(end - Time::now()).count();
    if (rest <= 0 || !Exchange(true, static_cast<int>(rest))) break;
  }
  std::lock_guard lock(mutex_);
  socket_ = Descriptor();
}

/// Waits until there is something to do, and does it. Returns what has arrived, perhaps an empty text; nothing at the
/// end.
std::optional<std::string_view> TcpSocket::Exchange(bool reads, int milliseconds) {
  const int events = Wait(socket_.number(), (reads ? POLLIN : 0) | (has_unsent_ ? POLLOUT : 0), milliseconds);
  if (events & POLLOUT) {
    std::lock_guard lock(mutex_);
    Write();
  }
  if (!reads || !(events & ~POLLOUT)) return "";

  const ssize_t count = recv(socket_.number(), buffer_.data(), buffer_.size(), MSG_DONTWAIT);
  if (count > 0) return std::string_view(buffer_.data(), static_cast<size_t>(count));
  const int error = count < 0 ? errno : 0;
  if (error == EAGAIN || error == EINTR) return "";
  std::lock_guard lock(mutex_);
  if (error) error_ = Text(error);
  if (state_ == State::Open) state_ = error_.empty() ? State::Closed : State::Broken;
  return {};
}

void TcpSocket::Break(const std::string& why) {
  std::lock_guard lock(mutex_);
  if (state_ == State::Closed) return;
  state_ = State::Broken;
  error_ = why;
}

}  // namespace engine
