#pragma once

#include <cstdint>
#include <string_view>

namespace pelm {

/// A look into the packets of the game connection, and the time to go with it. May be called from any thread.
class NetTraceLog {
 public:
  /// Milliseconds since 1970 by the device's clock, which may be set. To wait, ask The<Clock>().UnscaledTime().
  static uint64_t GetTickCount();

  // For the time of a search only, since packets hold the player's login. Nothing in the client calls them. They throw
  // std::out_of_range if the packet has no whole head.
  static void PrintDataSend(std::string_view packet);
  static void PrintDataRecv(std::string_view packet);
};

}  // namespace pelm
