#include "tests/support/game.h"

namespace {

class SampleBattle : public tests::Game {
 protected:
  SampleBattle() {
    StartSampleGame();
    Scripts().DoString(R"(
      function Story() return story end
      function IsOver() return is_over end
      EventManager.Listen('OnBattleNumber', function(time, who, number)
        story = story .. time .. ': ' .. who .. ' ' .. number .. '\n'
      end))");
  }

  /// Fights to the end, without a hand. Gives all numbers with their times.
  std::string Fight(float frame) {
    Scripts().DoString("math.randomseed(7) story = '' is_over = false Battle.Start(function() is_over = true end)");
    const auto is_over = [] { return Scripts().CallFunction("IsOver")[0].As<bool>(); };
    for (float time = 0; time < 600 && !is_over(); time += frame * 20) Frames(20, frame);
    EXPECT_TRUE(is_over());
    return Scripts().CallFunction("Story")[0].As<std::string>();
  }
};

TEST_F(SampleBattle, GoesTheSameWayHoweverFewPicturesThereAre) {
  const std::string story = Fight(1 / 5.0f);
  EXPECT_GT(std::ranges::count(story, '\n'), 20);
  EXPECT_EQ(Fight(1 / 20.0f), story);
  EXPECT_EQ(Fight(1 / 60.0f), story);
}

}  // namespace
