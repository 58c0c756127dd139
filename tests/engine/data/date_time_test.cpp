/*
 * Checks dates against a clock that stands still, then calendar arithmetic, then the parsing of
 * written dates. Of and Parse answer with an empty optional for what doesn't exist or can't be
 * read, and ToText makes the results comparable.
 */
#include "engine/data/date_time.h"

#include <gtest/gtest.h>

using engine::DateTime;
using namespace std::chrono;

namespace {

// Stands at 20:00 UTC on the last day of 2024, with local time 8 hours ahead. Local time is thus
// 04:00 in the next year, which shows that the offset carries over into day, month and year.
class FixedClock : public engine::Clock {
 public:
  Moment now = sys_days(2024y / 12 / 31) + 20h;
  int offset = 8 * 3600;
  Moment Now() const override { return now; }
  int LocalOffset(Moment) const override { return offset; }
};

}  // namespace

TEST(DateTime, ReadsTheClocks) {
  engine::Replaced<engine::Clock, FixedClock> clock;
  EXPECT_EQ(DateTime::Utc().ToText(), "2024-12-31 20:00:00");
  EXPECT_EQ(DateTime::Local().ToText(), "2025-01-01 04:00:00");
  // Counts in steps of 100 nanoseconds: 719,162 days lie between year 1 and 1970, times
  // 864,000,000,000 steps a day.
  EXPECT_EQ(DateTime::Utc(sys_days(1970y / 1 / 1)).SinceYear1().count(), 621'355'968'000'000'000);
}

TEST(DateTime, KnowsTheCalendar) {
  const DateTime leap_day = *DateTime::Of(2024, 2, 29, 23, 59, 58);
  // 31 days of January and 29 of February.
  EXPECT_EQ(leap_day.DayOfYear(), 60);
  EXPECT_EQ((leap_day.Date() + days(1)).ToText(), "2024-03-01 00:00:00");
  // Date() drops the time of day, so the next midnight is 2 seconds after 23:59:58.
  EXPECT_EQ(leap_day.Date() + days(1) - leap_day, 2s);
  EXPECT_EQ(DateTime().ToText(), "0001-01-01 00:00:00");

  EXPECT_FALSE(DateTime::Of(2023, 2, 29));
  EXPECT_FALSE(DateTime::Of(2024, 13, 1));
  EXPECT_FALSE(DateTime::Of(2024, 1, 1, 24));
}

TEST(DateTime, ParsesWhatPeopleWrite) {
  struct {
    const char *text, *want;
  } rows[] = {
      {"2024-02-09", "2024-02-09 00:00:00"},
      {"2024/2/9 8:30", "2024-02-09 08:30:00"},
      {"2024-02-09T18:30:05", "2024-02-09 18:30:05"},
      {" 2024-02-09 18:30:05 \n", "2024-02-09 18:30:05"},
      {"", nullptr},
      {"abc", nullptr},
      {"2024-02-30", nullptr},
      {"2024-02", nullptr},
      {"2024-02-09 25:00", nullptr},
      {"2024-02-09 noon", nullptr},
  };
  for (const auto& row : rows) {
    auto parsed = DateTime::Parse(row.text);
    EXPECT_EQ(parsed ? parsed->ToText() : "none", row.want ? row.want : "none") << row.text;
  }
}
