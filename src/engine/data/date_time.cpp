/*
 * Turns a count of ticks since year 1 into calendar fields and text, and back. Each getter works
 * its field out afresh from the one stored count, of which DayOf takes the whole days and TimeOf
 * the rest. Parse only reads numbers and leaves it to Of to refuse impossible ones.
 */
#include "engine/data/date_time.h"

#include <algorithm>
#include <cstdio>

namespace engine {

using namespace std::chrono;

// The calendar of the standard library counts its days from 1970.
static constexpr sys_days kYear1 = sys_days(year(1) / 1 / 1);

// floor goes to the earlier midnight even for ticks below 0, so the time of day that TimeOf is
// left with is never negative.
static sys_days DayOf(DateTime::Ticks ticks) { return kYear1 + floor<days>(ticks); }
static year_month_day CalendarOf(DateTime::Ticks ticks) { return DayOf(ticks); }
static hh_mm_ss<DateTime::Ticks> TimeOf(DateTime::Ticks ticks) { return hh_mm_ss(ticks - floor<days>(ticks)); }

DateTime DateTime::Utc(Clock::Moment moment) {
  // Year 1 lies before 1970, so its time since the epoch is negative, and subtracting it adds
  // 719,162 days.
  return DateTime(floor<Ticks>(moment.time_since_epoch()) - kYear1.time_since_epoch());
}
DateTime DateTime::Local(Clock::Moment moment) { return Utc(moment) + seconds(The<Clock>().LocalOffset(moment)); }

std::optional<DateTime> DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
  if (year < 1 || year > 9999 || month < 1 || day < 1) return {};
  year_month_day date = std::chrono::year(year) / month / day;
  if (!date.ok()) return {};
  if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59) return {};
  return DateTime(sys_days(date) - kYear1 + hours(hour) + minutes(minute) + seconds(second));
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  std::string line(text);
  int year, month, day, hour = 0, minute = 0, second = 0, date_end = 0, time_end = 0;
  if (std::sscanf(line.c_str(), "%4d%*1[-/]%2d%*1[-/]%2d%n", &year, &month, &day, &date_end) != 3) return {};
  // %n notes how far the reading got and isn't counted in sscanf's result. For "2024-02-09 18:30"
  // date_end is 10 and time_end 6. For "2024-02-09 18" time_end stays 0, so the check below finds
  // the "18" left over and refuses the text.
  std::sscanf(line.c_str() + date_end, "%*1[ T]%2d:%2d%n:%2d%n", &hour, &minute, &time_end, &second, &time_end);
  if (line.find_first_not_of(" \t\r\n", date_end + time_end) != line.npos) return {};
  return Of(year, month, day, hour, minute, second);
}

int DateTime::Year() const { return static_cast<int>(CalendarOf(ticks_).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(CalendarOf(ticks_).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(CalendarOf(ticks_).day())); }
int DateTime::DayOfYear() const {
  return static_cast<int>((DayOf(ticks_) - sys_days(CalendarOf(ticks_).year() / 1 / 1)).count()) + 1;
}
int DateTime::Hour() const { return static_cast<int>(TimeOf(ticks_).hours().count()); }
int DateTime::Minute() const { return static_cast<int>(TimeOf(ticks_).minutes().count()); }
int DateTime::Second() const { return static_cast<int>(TimeOf(ticks_).seconds().count()); }
DateTime DateTime::Date() const { return DateTime(floor<days>(ticks_)); }

std::string DateTime::ToText(std::string_view pattern) const {
  std::string text;
  while (!pattern.empty()) {
    char letter = pattern[0];
    size_t count = std::min(pattern.find_first_not_of(letter), pattern.size());
    auto add = [&](int number) {
      std::string digits = std::to_string(number);
      if (digits.size() < count) digits.insert(0, count - digits.size(), '0');
      text += digits;
    };
    switch (letter) {
      case 'y':
        add(count == 2 ? Year() % 100 : Year());
        break;
      case 'M':
        add(Month());
        break;
      case 'd':
        add(Day());
        break;
      case 'H':
        add(Hour());
        break;
      case 'h':
        // Hour 0 gives 11 % 12 + 1 = 12, and hour 13 gives 24 % 12 + 1 = 1.
        add((Hour() + 11) % 12 + 1);
        break;
      case 'm':
        add(Minute());
        break;
      case 's':
        add(Second());
        break;
      case 'f': {
        // The 10,000,000 keeps leading zeros: 0.05 s is 500,000 ticks, which makes "10500000", and
        // "ff" takes "05" from it. Further digits are cut, not rounded, and there are never more
        // than seven.
        std::string digits = std::to_string(10'000'000 + TimeOf(ticks_).subseconds().count());
        text += digits.substr(1, count);
        break;
      }
      default:
        text.append(count, letter);
    }
    pattern.remove_prefix(count);
  }
  return text;
}

}  // namespace engine
