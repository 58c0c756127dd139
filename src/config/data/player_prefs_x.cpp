#include "config/data/player_prefs_x.h"

#include "engine/base/number_text.h"
#include "engine/data/date_time.h"
#include "engine/device/preferences.h"

namespace pelm {

using engine::DateTime;
using engine::Preferences;
using engine::The;

bool PlayerPrefsX::HasKey(const std::string& key) { return The<Preferences>().Has(key); }
void PlayerPrefsX::DeleteKey(const std::string& key) { The<Preferences>().Delete(key); }
std::string PlayerPrefsX::Read(const std::string& key) { return The<Preferences>().GetText(key); }
void PlayerPrefsX::Write(const std::string& key, std::string json) { The<Preferences>().SetText(key, std::move(json)); }

/// A day begins after its midnight, and a mark that can't be read stands for today.
bool PlayerPrefsX::ChecIsNewDayByKey(const std::string& key) {
  const std::string mark = Read(key);
  if (mark.empty()) return true;
  const auto ticks = engine::ParseInteger<int64_t>(mark);
  const DateTime end_of_time = *DateTime::Of(9999, 12, 31);
  if (!ticks || *ticks < 0 || DateTime(DateTime::Ticks(*ticks)) > end_of_time) return false;
  return DateTime::Local() > DateTime(DateTime::Ticks(*ticks)).Date() + std::chrono::days(1);
}

void PlayerPrefsX::SaveNowTickByKey(const std::string& key) {
  Write(key, std::to_string(DateTime::Local().SinceYear1().count()));
}

void PlayerPrefsX::Describe(engine::TypeOf<PlayerPrefsX>& type) {
  type.ForScripts().Constructor<>()
      .Static("Get", [](const std::string& key) { return Get<engine::Value>(key).value_or(nullptr); })
      .Static("Set", [](const std::string& key, const engine::Value& value) { Set(key, value); })
      .Static<&PlayerPrefsX::HasKey>()
      .Static<&PlayerPrefsX::DeleteKey>()
      .Static<&PlayerPrefsX::ChecIsNewDayByKey>()
      .Static<&PlayerPrefsX::SaveNowTickByKey>();
}

}  // namespace pelm
