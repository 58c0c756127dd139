/*
 * Keeps a date as text in the preferences for each key and compares it with the local date of
 * today.
 */
#include "framework/daily_flag.h"

#include "engine/device/preferences.h"
#include "engine/type/type_of.h"

namespace pelm {

using engine::DateTime;
using engine::Preferences;
using engine::The;

bool DailyFlag::HasFlag(const std::string& key) {
  auto day = DateTime::Parse(The<Preferences>().GetText(key));
  // Text that can't be read as a date counts as not set.
  return day && day->DayOfYear() == DateTime::Local().DayOfYear();
}

void DailyFlag::SetFlag(const std::string& key) {
  The<Preferences>().SetText(key, DateTime::Local().ToText("yyyy-MM-dd"));
}

uint64_t DailyFlag::ZeroClickRemained() {
  // The clock is read once, so both times belong to the same day. At 23:59:30.5 the result is 29,
  // as parts of a second are dropped.
  const DateTime now = DateTime::Local(), midnight = now.Date() + std::chrono::days(1);
  return std::chrono::floor<std::chrono::seconds>(midnight - now).count();
}

void DailyFlag::Describe(engine::TypeOf<DailyFlag>& type) {
  type.ForScripts().Static<&DailyFlag::HasFlag>()
      .Static<&DailyFlag::SetFlag>()
      .StaticProperty("ZeroClickRemained", &DailyFlag::ZeroClickRemained);
}

}  // namespace pelm
