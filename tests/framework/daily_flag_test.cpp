/*
 * Checks a flag that is stored under its name in the preferences together with the day it was set,
 * and a countdown to midnight. The engine's clock is replaced by one that stands still until a
 * test sets it, so results do not depend on when or where the tests run.
 */
#include "framework/daily_flag.h"

#include "engine/device/preferences.h"
#include "tests/support/world.h"

namespace {

using engine::DateTime;
using pelm::DailyFlag;

/// It is always the same moment, and the place is on the zero meridian.
class StoppedClock : public engine::Clock {
 public:
  Moment Now() const override { return now; }
  int LocalOffset(Moment) const override { return 0; }
  void Set(const char* time, int milliseconds = 0) {
    // Subtracting the first day of 1970 turns a date into the time since the epoch, which the
    // clock counts in.
    now = Moment(std::chrono::duration_cast<Moment::duration>(*DateTime::Parse(time) - *DateTime::Of(1970, 1, 1)));
    now += std::chrono::milliseconds(milliseconds);
  }
  Moment now;
};

class DailyFlags : public tests::World {
 protected:
  engine::Replaced<engine::Clock, StoppedClock> clock;
};

TEST_F(DailyFlags, HoldForADay) {
  clock->Set("2024-02-10 08:00");
  EXPECT_FALSE(DailyFlag::HasFlag("gift"));
  DailyFlag::SetFlag("gift");
  EXPECT_EQ(engine::The<engine::Preferences>().GetText("gift"), "2024-02-10");
  struct {
    const char* time;
    // The flag ends with midnight, not 24 hours after it was set. A year later the same date
    // matches again, so the year is not compared.
    bool has;
  } rows[] = {{"2024-02-10 23:59", true}, {"2024-02-11 00:00", false}, {"2025-02-10 08:00", true}};
  for (const auto& row : rows) {
    clock->Set(row.time);
    EXPECT_EQ(DailyFlag::HasFlag("gift"), row.has) << row.time;
  }
  engine::The<engine::Preferences>().SetText("gift", "abc");
  EXPECT_FALSE(DailyFlag::HasFlag("gift"));
}

TEST_F(DailyFlags, CountTheSecondsUntilMidnight) {
  clock->Set("2024-02-10 00:00");
  EXPECT_EQ(DailyFlag::ZeroClickRemained(), 86400u);
  clock->Set("2024-02-10 23:59:59", 500);
  // Half a second is left, which is cut down to 0, not rounded up.
  EXPECT_EQ(DailyFlag::ZeroClickRemained(), 0u);
}

}  // namespace
