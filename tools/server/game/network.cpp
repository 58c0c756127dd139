/*
 * Accepts clients on loopback ports and drives their connections from one poll loop. Each Step
 * removes the links that are over, writes what is due, waits, then reads and hands the packets to
 * on_packet within the same call. A link that ends is only marked and reported through on_end;
 * Step erases it later, so the loops over the links can go on.
 */
#include "tools/server/game/network.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>

#include <algorithm>
#include <cerrno>
#include <stdexcept>

#include "engine/base/log.h"

namespace server {

int Network::Open(int port) {
  engine::Descriptor door(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0));
  const int yes = 1;
  setsockopt(door.number(), SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(static_cast<uint16_t>(port));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  auto* plain = reinterpret_cast<sockaddr*>(&address);
  socklen_t size = sizeof address;
  if (bind(door.number(), plain, size) || listen(door.number(), 64) || getsockname(door.number(), plain, &size))
    throw std::runtime_error("port " + std::to_string(port) + " is taken by another program");
  // getsockname has overwritten the address, so for port 0 this is the number that the kernel
  // picked.
  const int number = ntohs(address.sin_port);
  doors_.push_back({std::move(door), number});
  return number;
}

void Network::Greet(const Door& door) {
  engine::Descriptor guest(accept4(door.socket.number(), nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK));
  if (guest.number() < 0) {
    if (errno != EMFILE && errno != ENFILE) return;  // they have left already
    engine::The<engine::Log>().Warning("Clients have to wait: too many files are open");
    greets_again_ = Time::now() + std::chrono::seconds(1);  // the door would report them at once, again and again
    return;
  }
  const int yes = 1;
  setsockopt(guest.number(), IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
  links.emplace_back(std::move(guest), door.port, key_);
}

int Network::Step(const std::vector<int>& files, Time::time_point end) {
  constexpr size_t kMostUnsent = 32 << 20;  // bytes; the client doesn't read any more
  for (Link& link : links) {
    if (link.Unsent() > kMostUnsent) Drop(link);
  }
  // Must come before the polls are filled: from here on, links and polls are matched by position
  // alone.
  std::erase_if(links, [](const Link& link) { return link.is_over; });
  std::vector<pollfd> polls;
  const auto now = Time::now();
  for (Link& link : links) {
    link.Write(now);
    // If something is still due after the write, poll also wakes once the socket takes more.
    // Asking for that each time would wake it at once, as an idle socket is writable.
    polls.push_back({link.socket(), static_cast<short>(link.Due() <= now ? POLLIN | POLLOUT : POLLIN), 0});
    if (link.Due() > now) end = std::min(end, link.Due());
  }
  // poll skips negative numbers, so a door that can't greet still keeps its place.
  for (const Door& door : doors_) polls.push_back({CanGreet() ? door.socket.number() : -1, POLLIN, 0});
  for (int file : files) polls.push_back({file, POLLIN, 0});

  // Rounded up: 0.4 ms left becomes 1, where 0 would spin until the end. An end in the past gives
  // 0, and a distant one is cut to a minute, so Step can return -1 early.
  const auto rest = std::chrono::ceil<std::chrono::milliseconds>(end - now).count();
  poll(polls.data(), polls.size(), static_cast<int>(std::clamp<int64_t>(rest, 0, 60'000)));

  auto state = polls.begin();
  for (Link& link : links) {
    // Steps on even for a link that is over, to stay in line. Hang-ups and errors count as news
    // too, and Listen finds out about them.
    const bool has_news = state++->revents & ~POLLOUT;
    if (!link.is_over && has_news && !Listen(link)) Drop(link);
  }
  for (const Door& door : doors_) {
    // Adds to the links, so it has to wait until their states have been walked through.
    if (state++->revents) Greet(door);
  }
  // What is left are the caller's files. Only the first ready one is returned; another is reported
  // by the next Step, as it stays readable.
  state = std::find_if(state, polls.end(), [](const pollfd& file) { return file.revents != 0; });
  return state == polls.end() ? -1 : state->fd;
}

/// False at the end of the connection.
bool Network::Listen(Link& link) {
  // Returned only after the loop, so packets that came just before the end are still carried out.
  const bool goes_on = link.Receive();
  try {
    while (std::optional<pelm::PacketData> packet = link.Next()) on_packet(link, *packet);
  } catch (const std::exception& error) {
    engine::The<engine::Log>().Warning(std::string("A client is sent away: ") + error.what());
    return false;
  }
  return goes_on;
}

void Network::Drop(Link& link) {
  // Marked before on_end is called, so a Drop from inside it returns at once and on_end isn't
  // repeated.
  if (std::exchange(link.is_over, true)) return;
  on_end(link);
}

}  // namespace server
