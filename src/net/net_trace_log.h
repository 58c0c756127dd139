#pragma once

#include <atomic>
#include <cstdint>
#include <string_view>

namespace pelm {

/// The clock that the network measures its waits with, and a look into its packets. From any thread.
class NetTraceLog {
 public:
  /// Milliseconds since 1970. It follows the device's clock, which may be set back: compare differences as signed.
  static uint64_t GetTickCount();

  /// Packets hold the player's login, so they are written to the log only while a developer has this switched on.
  static inline std::atomic<bool> ShowsPackets = false;
  static void PrintDataSend(std::string_view packet);  // both throw std::out_of_range if it has no whole head
  static void PrintDataRecv(std::string_view packet);
};

}  // namespace pelm
