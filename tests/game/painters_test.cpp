#include "engine/device/device.h"
#include "engine/render/screen.h"
#include "tests/support/both_painters.h"
#include "tests/support/commands.h"
#include "tests/support/played_client.h"

namespace {

using tests::Tell;

/// The sample game on the graphics card and on the CPU.
class Painters : public tests::PlayedClient {
 protected:
  void SetUp() override {
    if (!both_.AreThere()) GTEST_SKIP() << "there is no OpenGL driver here, not even one that works on the CPU";
    EnterAs("Ada");
    Seconds(1);
    engine::The<engine::Quality>().samples = 0;      // each makes edges smooth in its own way
    engine::The<engine::Screen>().Resize(667, 375);  // for the time that it takes
  }
  void Compare(const std::string& what) {
    constexpr int kFinePoints = 100;  // in names over people's heads
    Seconds(0.5f);
    EXPECT_EQ(both_.Difference(kFinePoints), "") << what;
  }

  tests::BothPainters both_;
};

TEST_F(Painters, ShowTheSameBattle) {
  Tell("script Battle.Start(function() end)");
  Expect("UI_Battle_Panel");
  for (int second = 1; second <= 5; ++second) {
    Seconds(0.5f);
    Compare("after " + std::to_string(second) + " seconds");
  }
}

TEST_F(Painters, ShowTheSameScenesAndPanels) {
  Compare("the harbour, with its people");
  for (const char* panel : {"UI_Bag_Panel", "UI_Harbour_Panel", "UI_Widgets_Panel"}) {
    Tell(std::string("panel ") + panel);
    Expect(panel);
    Compare(panel);
    Find(panel)->SetActive(false);
  }
  for (const char* scene : {"Beach", "Isle", "Home", "Coast", "Guild"}) {
    Tell(std::string("scene ") + scene);
    Compare(scene);
  }
}

}  // namespace
