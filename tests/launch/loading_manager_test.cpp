#include "launch/loading/loading_manager.h"

#include "engine/routine/routine.h"
#include "script/boxes/ui_message_box_manager.h"
#include "script/panels/panel_manager.h"
#include "tests/support/panels.h"

namespace {

using engine::The;
using pelm::DisplayLoadingType;
using pelm::LoadingManager;

class Loading : public tests::SamplePanels {
 protected:
  static engine::RoutineHandle Run(engine::Routine change) { return The<engine::Routines>().Start(std::move(change)); }

  LoadingManager loading;
};

TEST_F(Loading, CoversAChangeOfScenesWithAPanel) {
  auto& boxes = pelm::UI_MessageBox_Manager::GetInst();
  boxes.ShowMessageBox_OK({.ContentText = "Stay?"});
  const auto start = Run(loading.Start());
  EXPECT_EQ(The<engine::Scenes>().Active().Name(), "Loading");
  WaitUntil([&] { return start.IsDone(); });
  EXPECT_TRUE(Find("UI_Loading_Panel"));
  EXPECT_FALSE(Find("UI_MessageBox_Local"));
  EXPECT_TRUE(Run(loading.Start()).IsDone()) << "it is open";

  The<engine::Scenes>().SetActive(The<engine::Scenes>().Create("Scenes_Town"));
  EXPECT_TRUE(Run(loading.Complete()).IsDone());
  Frames();
  EXPECT_FALSE(The<engine::Scenes>().IsLoaded("Loading") || Find("UI_Loading_Panel"));
}

TEST_F(Loading, ThatWasGivenUpLeavesNothingOpen) {
  const auto start = Run(loading.Start());
  LoadingManager::Abort();
  WaitUntil([&] { return start.IsDone(); });
  Frames(10);
  EXPECT_FALSE(Find("UI_Loading_Panel"));

  for (bool uncovers : {false, true}) {  // it ends while it is black, or half-way back
    engine::RoutineHandle end;
    {
      LoadingManager change;
      change.LoadingType = DisplayLoadingType::Fade;
      Run(change.Start());
      WaitUntil([] { return Find("UI_FadeInOut_Panel") != nullptr; });
      Seconds(0.7f);
      if (uncovers) end = Run(change.Complete());
      Frames(2);
    }
    end.Stop();
    Frames(2);
    EXPECT_FALSE(Find("UI_FadeInOut_Panel"));
  }
}

TEST_F(Loading, FadesToBlackAndBack) {
  loading.LoadingType = DisplayLoadingType::Fade;
  const auto start = Run(loading.Start());
  Seconds(0.4f);
  EXPECT_FALSE(start.IsDone());
  Seconds(0.3f);
  EXPECT_TRUE(start.IsDone());
  const auto end = Run(loading.Complete());
  Seconds(0.7f);
  EXPECT_TRUE(end.IsDone());
  EXPECT_FALSE(Find("UI_FadeInOut_Panel"));
}

TEST_F(Loading, GoesOnWhenNothingCanCoverTheScreen) {
  loading.LoadingType = DisplayLoadingType::Fade;
  const auto start = Run(loading.Start());
  Frames(5);
  EXPECT_FALSE(start.IsDone());
  pelm::PanelManager::Clear();
  Frames(2);
  EXPECT_TRUE(start.IsDone());
}

}  // namespace
