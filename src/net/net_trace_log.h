#pragma once

#include <atomic>
#include <cstdint>
#include <string_view>

namespace pelm {

/// A look into the packets of the game connection, and the time to go with it. From any thread.
class NetTraceLog {
 public:
  /// Milliseconds since 1970 by the device's clock, which may be set: who waits asks The<Clock>().UnscaledTime().
  static uint64_t GetTickCount();

  /// Packets hold the player's login, so they are written to the log only while a developer has this switched on.
  static inline std::atomic<bool> ShowsPackets = false;
  static void PrintDataSend(std::string_view packet);  // both throw std::out_of_range if it has no whole head
  static void PrintDataRecv(std::string_view packet);
};

}  // namespace pelm
