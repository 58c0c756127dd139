#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/clock.h"
#include "engine/base/service.h"

namespace engine {

/// A date with a time of day, as a calendar and a clock on the wall show them. It knows no time zone.
///
///     DateTime midnight = DateTime::Local().Date() + std::chrono::days(1);
class DateTime {
 public:
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;  // of 100 ns

  static DateTime Local(Clock::Moment moment = The<Clock>().Now());  // in the time zone of this place
  static DateTime Utc(Clock::Moment moment = The<Clock>().Now());

  /// Empty if the calendar has no such day, or a day no such time.
  static std::optional<DateTime> Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
  /// Year, month and day, and perhaps hour and minute, and perhaps the second: "2024-02-09 18:30", "2024/2/9".
  static std::optional<DateTime> Parse(std::string_view text);

  DateTime() = default;  // the first midnight of the year 1
  explicit DateTime(Ticks since_year_1) : ticks_(since_year_1) {}
  Ticks SinceYear1() const { return ticks_; }

  int Year() const;
  int Month() const;
  int Day() const;
  int DayOfYear() const;  // from 1
  int Hour() const;
  int Minute() const;
  int Second() const;
  DateTime Date() const;  // the midnight that the day began with

  DateTime operator+(Ticks time) const { return DateTime(ticks_ + time); }
  DateTime operator-(Ticks time) const { return DateTime(ticks_ - time); }
  Ticks operator-(DateTime other) const { return ticks_ - other.ticks_; }
  auto operator<=>(const DateTime&) const = default;

  /// In the pattern, yyyy MM dd HH (or hh, to 12) mm ss ffff are replaced; a single letter gives no leading zero.
  std::string ToText(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;

 private:
  Ticks ticks_{0};
};

}  // namespace engine
