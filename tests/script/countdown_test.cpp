/*
 * Checks how remaining time becomes text and how countdowns run and end. CountdownText is called
 * directly against a table of formats, while the fixture puts a timer on a label and reads the
 * label's text after moving time. CountDownTimer follows the replaced clock, so Pass has to move
 * it, whereas UITimer advances with the time given to frames.
 */
#include "engine/type/convert.h"
#include "engine/ui/graphics/text.h"
#include "script/panels/panel_manager.h"
#include "script/timers/count_down_timer.h"
#include "script/timers/float_delay_ctrl.h"
#include "script/timers/ui_timer.h"
#include "tests/support/panels.h"

namespace {

using engine::SceneObject;
using pelm::TimerFormat;
using pelm::TimeUnit;

// The unit's value is an index into "smhd", so the four units must be numbered 0 to 3, from
// seconds up to days.
std::string Word(TimeUnit unit) { return std::string(1, "smhd"[int(unit)]); }

// The format sets the largest unit, and what exceeds it piles up there: 3725 s in Minute is 3725 /
// 60 = 62, with the 5 s left over dropped. SecondDayShort picks two neighbouring units by size, so
// 90000 s gives "1d01" but 3600 s gives "1:00". A value outside the enum gives an empty text.
TEST(CountdownText, ShowsTheUnitsOfItsFormat) {
  struct {
    int seconds;
    TimerFormat format;
    const char *plain, *with_words;
  } rows[] = {
      {59, TimerFormat::Second, "59", "59s"},
      {59, TimerFormat::SecondMinute, "0:59", "0m59s"},
      {3725, TimerFormat::SecondHour, "1:02:05", "1h02m05s"},
      {90061, TimerFormat::SecondDay, "1:01:01:01", "1d01h01m01s"},
      {3725, TimerFormat::Minute, "62", "62m"},
      {3725, TimerFormat::MinuteHour, "1:02", "1h02m"},
      {90061, TimerFormat::MinuteDay, "1:01:01", "1d01h01m"},
      {90061, TimerFormat::Hour, "25", "25h"},
      {90061, TimerFormat::HourDay, "1:01", "1d01h"},
      {90061, TimerFormat::Day, "1", "1d"},
      {90061, TimerFormat::SecondDayChinese, "1d01:01:01", "1d01h01m01s"},
      {90000, TimerFormat::SecondDayShort, "1d01", "1d01h"},
      {86400, TimerFormat::SecondDayShort, "1d00", "1d00h"},
      {3600, TimerFormat::SecondDayShort, "1:00", "1h00m"},
      {59, TimerFormat::SecondDayShort, "0:59", "0m59s"},
      {59, static_cast<TimerFormat>(99), "", ""},
  };
  for (const auto& row : rows) {
    EXPECT_EQ(pelm::CountdownText(row.seconds, row.format, false, Word), row.plain);
    EXPECT_EQ(pelm::CountdownText(row.seconds, row.format, true, Word), row.with_words);
  }
}

/// The time of day, which a test moves.
class StillClock : public engine::Clock {
 public:
  Moment Now() const override { return now; }
  int LocalOffset(Moment) const override { return 0; }
  Moment now{std::chrono::hours(1)};
};

class Countdowns : public tests::Panels {
 protected:
  // The clock moves before the frame runs, so the timer's update already sees the new time.
  void Pass(int milliseconds) {
    clock->now += std::chrono::milliseconds(milliseconds);
    Frames(1);
  }
  engine::Replaced<engine::Clock, StillClock> clock;
  SceneObject& label = Make("Label");
  engine::Text& text = label.Add<engine::Text>();
};

TEST_F(Countdowns, FollowTheServersClock) {
  auto& timer = label.Add<pelm::CountDownTimer>();
  timer.timeFormat = TimerFormat::SecondMinute;
  std::vector<int> finished;
  std::vector<float> progress;
  timer.OnTimerFinished = engine::Callable([&](int tag) { finished.push_back(tag); });
  timer.OnTimerProgressUpdated = engine::Callable([&](float part) { progress.push_back(part); });

  timer.StartTimer(4, 7);
  Pass(100);
  // Progress is told when a whole second has gone, not at each frame: 1 of 4 seconds gives 0.25.
  EXPECT_TRUE(progress.empty());
  Pass(900);
  EXPECT_EQ(text.GetText(), "0:03");
  EXPECT_EQ(progress, std::vector<float>{0.25f});
  timer.PauseTimer();
  Pass(5000);
  EXPECT_EQ(timer.GetSavedTime(), 3);

  // Goes on from the 3 s kept by the pause, under a new tag; the end must report 8, and not one
  // millisecond early.
  timer.StartTimer(timer.GetSavedTime(), 8);
  Pass(2999);
  EXPECT_TRUE(finished.empty());
  Pass(1);
  EXPECT_EQ(finished, std::vector<int>{8});
  EXPECT_EQ(progress.back(), 1);
  EXPECT_EQ(text.GetText(), "0:00");

  // SetTime shows a time without starting a count, so 2 s later the label still reads 125 s.
  timer.SetTime(125);
  Pass(2000);
  EXPECT_EQ(text.GetText(), "2:05");
}

TEST_F(Countdowns, OfTheGamesTimeEndAtZero) {
  auto& timer = label.Add<pelm::UITimer>();
  timer.LeftTime = 61;
  timer.AutoStart = true;
  Frames(1);
  EXPECT_EQ(text.GetText(), "01 : 00");
  // Three frames of 30 s overshoot what is left, and the text must stop at zero instead of turning
  // negative.
  Frames(3, 30);
  EXPECT_EQ(text.GetText(), "00 : 00");
}

TEST_F(Countdowns, RevealTheWaitingPanel) {
  tests::StartSample();
  pelm::PanelManager::CreatePanel(
      "UI_NetConnecting_Panel",
      [](SceneObject& panel) { panel.Get<pelm::FloatDelayCtrl>()->StartTimeCounter(0.5f, true); }, false);
  Seconds(0.4f);
  EXPECT_FALSE(Find("UI_NetConnecting_Panel/Image_BG"));
  Seconds(0.2f);
  EXPECT_TRUE(Find("UI_NetConnecting_Panel/Image_BG"));
  EXPECT_TRUE(Find("UI_NetConnecting_Panel/Button_Recover"));
  EXPECT_FALSE(Find("UI_NetConnecting_Panel/Image_BG/Image/Text"));
}

}  // namespace
