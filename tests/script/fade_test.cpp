/*
 * Drives the full-screen fade through its manager: a request changes the alpha of a black image in
 * real time, and its two callbacks follow in game time. The panel takes some frames to load, so
 * Black() is null at first and requests made before then have to wait. Hear makes callbacks that
 * write into `heard`, where the tests read who was called and in what order.
 */
#include "engine/ui/graphics/image.h"
#include "script/panels/panel_manager.h"
#include "script/transitions/ui_fade_in_out_manager.h"
#include "tests/support/panels.h"

namespace {

using pelm::UI_FadeInOut_Manager;

class Fades : public tests::SamplePanels {
 protected:
  std::function<void()> Hear(const std::string& what) {
    return [this, what] { heard.push_back(what); };
  }
  static const engine::Image* Black() {
    const engine::SceneObject* object = Find("UI_FadeInOut_Panel/Image_Black");
    return object ? object->Get<engine::Image>() : nullptr;
  }

  std::vector<std::string> heard;
};

TEST_F(Fades, CoverTheScreenInRealTimeAndTellTheEndInGameTime) {
  UI_FadeInOut_Manager::GetInst();
  Frames(2);
  ASSERT_TRUE(Black());
  engine::The<engine::Clock>().SetTimeScale(0);
  UI_FadeInOut_Manager::GetInst().FadeIn(
      1, [this] { heard.push_back("script"); }, Hear("action"));
  // With game time halted, 5 frames of 0.1 s still bring a 1 s fade to about half; the tolerance
  // leaves room for one frame more or less.
  Frames(5, 0.1f);
  EXPECT_NEAR(Black()->GetColor().a, 0.5f, 0.11f);
  EXPECT_TRUE(Black()->catches_pointer);
  Frames(8, 0.1f);
  EXPECT_EQ(Black()->GetColor().a, 1);
  EXPECT_FALSE(Black()->catches_pointer);
  EXPECT_TRUE(heard.empty());
  engine::The<engine::Clock>().SetTimeScale(1);
  Frames(13, 0.1f);
  EXPECT_EQ(heard, (std::vector<std::string>{"script", "action"}));
}

TEST_F(Fades, PlayTheLatestRequestWhenThePanelHasLoaded) {
  auto& fades = UI_FadeInOut_Manager::GetInst();
  // The panel isn't there yet, so the second request replaces the first, whose callback is then
  // never called.
  fades.FadeIn(1, {}, Hear("in"));
  fades.FadeOut(0, {}, Hear("out"));
  Frames(4);
  EXPECT_EQ(Black()->GetColor().a, 0);
  EXPECT_FALSE(Black()->catches_pointer);
  EXPECT_EQ(heard, (std::vector<std::string>{"out"}));

  pelm::PanelManager::Clear();  // and a new panel comes when it is needed
  Frames(1);
  fades.FadeIn(0, {}, Hear("in"));
  Frames(4);
  EXPECT_EQ(Black()->GetColor().a, 1);
  EXPECT_EQ(heard.back(), "in");
}

TEST_F(Fades, CallNobodyOnceTheyAreClosed) {
  UI_FadeInOut_Manager::GetInst().FadeIn(0.1f, {}, Hear("in"));
  EXPECT_TRUE(UI_FadeInOut_Manager::IsExist());
  UI_FadeInOut_Manager::GetInst().CloseUI();
  EXPECT_FALSE(UI_FadeInOut_Manager::IsExist());
  Frames(3);
  EXPECT_FALSE(Black());

  UI_FadeInOut_Manager::GetInst().FadeIn(0.1f, {}, Hear("in"));
  Frames(3);
  EXPECT_TRUE(Black());
  UI_FadeInOut_Manager::GetInst().CloseUI();
  // Well past the 0.1 s fade, so a callback that survived the closing would show up in `heard`.
  Seconds(0.5f);
  EXPECT_FALSE(Black());
  EXPECT_TRUE(heard.empty());
}

}  // namespace
