/*
 * Turns a number of seconds into the text of a countdown. UnitsOf picks the span of units for a
 * format, and CountdownText walks it from the largest unit down, taking each unit's share out of
 * the seconds that remain. Nothing is kept between calls.
 */
#include "script/timers/countdown_text.h"

#include <algorithm>

namespace pelm {

// Indexed by the value of TimeUnit, so the order here must stay that of the enum.
static constexpr int kSeconds[] = {1, 60, 60 * 60, 24 * 60 * 60};  // of each unit

struct Units {
  TimeUnit smallest, largest;
};

static Units UnitsOf(TimerFormat format, int seconds) {
  using enum TimeUnit;
  switch (format) {
    case TimerFormat::Second:
      return {Second, Second};
    case TimerFormat::SecondMinute:
      return {Second, Minute};
    case TimerFormat::SecondHour:
      return {Second, Hour};
    case TimerFormat::SecondDay:
      return {Second, Day};
    case TimerFormat::Minute:
      return {Minute, Minute};
    case TimerFormat::MinuteHour:
      return {Minute, Hour};
    case TimerFormat::MinuteDay:
      return {Minute, Day};
    case TimerFormat::Hour:
      return {Hour, Hour};
    case TimerFormat::HourDay:
      return {Hour, Day};
    case TimerFormat::Day:
      return {Day, Day};
    case TimerFormat::SecondDayChinese:
      return {Second, Day};
    // The span depends on the time left: 90000 seconds give a day, its word and "01" for the hour.
    case TimerFormat::SecondDayShort:
      if (seconds >= kSeconds[int(Day)]) return {Hour, Day};
      if (seconds >= kSeconds[int(Hour)]) return {Minute, Hour};
      return {Second, Minute};
  }
  // With the smallest unit above the largest, the loop in CountdownText never runs.
  return {Day, Second};  // of an unknown format nothing is shown
}

std::string CountdownText(int seconds, TimerFormat format, bool hasWords,
                          const std::function<std::string(TimeUnit)>& word) {
  seconds = std::max(seconds, 0);
  const auto [smallest, largest] = UnitsOf(format, seconds);
  const bool has_day_word = format == TimerFormat::SecondDayChinese || format == TimerFormat::SecondDayShort;
  std::string text;
  for (int unit = int(largest); unit >= int(smallest); --unit) {
    // The largest unit takes all that is left, without a limit: 3725 seconds as SecondMinute are
    // "62:05".
    const int count = seconds / kSeconds[unit];
    seconds %= kSeconds[unit];
    if (unit != int(largest) && count < 10) text += '0';
    text += std::to_string(count);
    // A word takes the place of the colon after its unit.
    if (hasWords || (has_day_word && unit == int(TimeUnit::Day)))
      text += word(TimeUnit(unit));
    else if (unit != int(smallest))
      text += ':';
  }
  return text;
}

}  // namespace pelm
