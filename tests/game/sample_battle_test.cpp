#include <functional>
#include <set>

#include "assets/asset_bundle_module.h"
#include "battle/hud/battle_text_pool_ctrl.h"
#include "engine/base/later.h"
#include "engine/ui/canvas_group.h"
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

  /// Fights to the end, without a hand, and looks at every frame. Returns all numbers with their times.
  std::string Fight(
      float frame, const std::function<void()>& look = [] {}) {
    Scripts().DoString("math.randomseed(7) story = '' is_over = false Battle.Start(function() is_over = true end)");
    const auto is_over = [] { return Scripts().CallFunction("IsOver")[0].As<bool>(); };
    for (float time = 0; time < 600 && !is_over(); time += frame) {
      const engine::Outstanding pictures;  // which the fight would outrun, as it would what comes from bundles
      WaitUntil([&] { return pictures.IsThere() && !pelm::AssetBundleModule::GetInst()->IsLoadingAB(); });
      Frames(1, frame);
      look();
    }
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

/// How one number rises, grows and fades: what there is to see of it in each of its frames.
using Sight = std::vector<std::array<float, 3>>;

TEST_F(SampleBattle, ShowsItsLastNumberAsItsFirst) {
  std::map<std::tuple<std::string, int, int>, Sight> numbers;  // by their kind, their copy, and its use
  const auto look = [&] {
    for (const auto* number : engine::The<engine::Scenes>().FindAll<pelm::BattleTextPoolCtrl>()) {
      const auto* digits = number->object().Find("Digits");
      const auto* group = number->object().Get<engine::CanvasGroup>();
      if (!digits || !group) continue;
      numbers[{number->object().name, number->InstanceId(), number->Use()}].push_back(
          {*group->alpha, digits->LocalPosition().y, number->object().LocalScale().x});
    }
  };
  for (int fight = 0; fight < 3; ++fight) Fight(1 / 20.0f, look);
  EXPECT_GT(numbers.size(), 50u);
  std::map<std::string, std::set<Sight>> sights;
  for (const auto& [number, sight] : numbers) sights[std::get<0>(number)].insert(sight);
  for (const auto& [kind, different] : sights) EXPECT_EQ(different.size(), 1u) << kind;
}

}  // namespace
