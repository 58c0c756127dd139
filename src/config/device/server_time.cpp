#include "config/device/server_time.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/service.h"

namespace pelm {

static int64_t offset = 0, local_offset = 0;  // milliseconds from this machine's clocks

static double Now() {
  const auto now = engine::The<engine::Clock>().Now().time_since_epoch();
  return std::chrono::duration<double, std::milli>(now).count();
}

static double LocalNow() {
  const auto& clock = engine::The<engine::Clock>();
  return Now() + 1000.0 * clock.LocalOffset(clock.Now());
}

/// Whole milliseconds of a time that may be nonsense. 285,000 years are as good as for ever.
static int64_t Whole(double time) { return static_cast<int64_t>(std::clamp(time, -9e15, 9e15)); }

void ServerTime::Init(double time, double localTime) {
  offset = Whole(time - Now());
  local_offset = Whole(localTime - LocalNow());
}

static uint64_t Sum(double now, int64_t offset) {
  return static_cast<uint64_t>(std::max(now + static_cast<double>(offset), 0.0));
}

uint64_t ServerTime::GetCurTime() { return Sum(Now(), offset); }
uint64_t ServerTime::GetCurLocalTime() { return Sum(LocalNow(), local_offset); }

}  // namespace pelm
