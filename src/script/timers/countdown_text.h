#pragma once

#include <functional>
#include <string>

namespace pelm {

/// Which units a countdown shows, from the smallest to the largest.
enum class TimerFormat {
  Second,
  SecondMinute,
  SecondHour,
  SecondDay,
  Minute,
  MinuteHour,
  MinuteDay,
  Hour,
  HourDay,
  Day,
  SecondDayChinese,  // the days always with their word
  SecondDayShort,    // only the two units that matter most, the days with their word
};

enum class TimeUnit { Second, Minute, Hour, Day };

/// 3725 seconds are "1:02:05", or with words "1h02m05s".
std::string CountdownText(int seconds, TimerFormat format, bool hasWords,
                          const std::function<std::string(TimeUnit)>& word);

}  // namespace pelm
