#include "config/device/server_time.h"

#include "engine/base/clock.h"
#include "engine/base/service.h"

namespace pelm {

static double offset = 0, local_offset = 0;  // from this machine's clocks

static double Now() {
  const auto now = engine::The<engine::Clock>().Now().time_since_epoch();
  return std::chrono::duration<double, std::milli>(now).count();
}

static double LocalNow() {
  const auto& clock = engine::The<engine::Clock>();
  return Now() + 1000.0 * clock.LocalOffset(clock.Now());
}

void ServerTime::Init(double time, double localTime) {
  offset = time - Now();
  local_offset = localTime - LocalNow();
}

uint64_t ServerTime::GetCurTime() { return static_cast<uint64_t>(Now() + offset); }
uint64_t ServerTime::GetCurLocalTime() { return static_cast<uint64_t>(LocalNow() + local_offset); }

}  // namespace pelm
