/*
 * Carries packets over one client socket without blocking. Receive feeds bytes to the reader, from
 * which Next takes packets one by one; Send encrypts frames and queues them, and Write sends those
 * that are due.
 */
#include "tools/server/game/link.h"

#include <sys/socket.h>

#include <cerrno>

namespace server {

Link::Link(engine::Descriptor socket, int port, std::string_view key)
    : socket_(std::move(socket)), port_(port), reader_(key), cipher_(key) {}

static bool IsForNow() { return errno == EAGAIN || errno == EINTR; }

bool Link::Receive() {
  char buffer[1 << 16];
  const ssize_t count = recv(socket(), buffer, sizeof buffer, MSG_DONTWAIT);
  if (count > 0) reader_.Add({buffer, static_cast<size_t>(count)});
  // 0 bytes mean that the client has closed; having nothing to read for now doesn't.
  return count > 0 || (count < 0 && IsForNow());
}

std::optional<pelm::PacketData> Link::Next() {
  const std::optional<std::string_view> packet = is_leaving_ || is_over ? std::nullopt : reader_.Next();
  return packet ? std::optional<pelm::PacketData>(*packet) : std::nullopt;
}

void Link::Send(const pelm::PacketData& packet, Time::duration delay) {
  std::string frame = pelm::PackFrame(packet.ToArray());
  // RC4 is a running stream, so frames must go out in the order they were encrypted: one without
  // delay waits behind one due in 500 ms.
  cipher_.Crypt(frame);
  unsent_size_ += frame.size();
  unsent_.push_back({Time::now() + delay, std::move(frame)});
}

void Link::Write(Time::time_point now) {
  while (!unsent_.empty() && unsent_.front().due <= now) {
    std::string& bytes = unsent_.front().bytes;
    const ssize_t count = send(socket(), bytes.data(), bytes.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
    if (count < 0 && IsForNow()) return;
    if (count < 0) return unsent_.clear();  // Receive will find the end
    unsent_size_ -= static_cast<size_t>(count);
    // The socket may take only a part; the rest stays in front.
    bytes.erase(0, static_cast<size_t>(count));
    if (bytes.empty()) unsent_.pop_front();
  }
  // Closes only the sending side, after the last byte.
  if (is_leaving_ && unsent_.empty()) shutdown(socket(), SHUT_WR);
}

Time::time_point Link::Due() const { return unsent_.empty() ? Time::time_point::max() : unsent_.front().due; }

}  // namespace server
