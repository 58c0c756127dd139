#pragma once

#include <cstdint>

namespace pelm {

/// What time it is for the server, in milliseconds since 1970. Until it has told us, it's that of this machine.
class ServerTime {
 public:
  static void Init(double time, double localTime);  // both as the server has them now
  static uint64_t GetCurTime();
  static uint64_t GetCurLocalTime();  // by the clocks of the place where the server stands
};

}  // namespace pelm
