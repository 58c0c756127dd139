#include "config/data/player_prefs_x.h"

#include "engine/data/date_time.h"
#include "engine/device/preferences.h"
#include "tests/support/world.h"

namespace {

using engine::DateTime;
using engine::The;
using engine::Value;
using pelm::PlayerPrefsX;

class Remembered : public tests::World {
 protected:
  struct WallClock : engine::Clock {
    Moment now;
    Moment Now() const override { return now; }
    int LocalOffset(Moment) const override { return 0; }
  };
  engine::Replaced<engine::Clock, WallClock> clock;
};

TEST_F(Remembered, KeepsValuesAsJson) {
  EXPECT_FALSE(PlayerPrefsX::Get<Value>("name"));
  PlayerPrefsX::Set("name", "Ann");
  EXPECT_EQ(The<engine::Preferences>().GetText("name"), "\"Ann\"");
  EXPECT_EQ(PlayerPrefsX::Get<std::string>("name"), "Ann");
  PlayerPrefsX::Set("list", std::vector<int>{1, 2});
  EXPECT_EQ(PlayerPrefsX::Get<Value>("list"), Value(Value::List{1, 2}));
  PlayerPrefsX::DeleteKey("list");
  PlayerPrefsX::DeleteKey("list");
  EXPECT_FALSE(PlayerPrefsX::HasKey("list"));
}

TEST_F(Remembered, ADayBeginsAfterMidnight) {
  using namespace std::chrono_literals;
  const auto midnight = std::chrono::sys_days(std::chrono::year(2024) / 3 / 1);
  clock->now = midnight - 1min;
  EXPECT_TRUE(PlayerPrefsX::ChecIsNewDayByKey("news"));
  PlayerPrefsX::SaveNowTickByKey("news");
  struct {
    engine::Clock::Moment now;
    bool is_new;
  } rows[] = {{midnight - 1s, false}, {midnight, false}, {midnight + 1us, true}, {midnight - 366 * 24h, false}};
  for (const auto& row : rows) {
    clock->now = row.now;
    EXPECT_EQ(PlayerPrefsX::ChecIsNewDayByKey("news"), row.is_new) << DateTime::Local().ToText();
  }
  for (const char* damaged : {"soon", "-1", "9223372036854775807"}) {
    The<engine::Preferences>().SetText("news", damaged);
    EXPECT_FALSE(PlayerPrefsX::ChecIsNewDayByKey("news")) << damaged;
  }
}

}  // namespace
