/*
 * Runs the question whether to quit twice, answering Cancel and then Ok through the buttons of the
 * box, and checks that just the second answer ends the frame loop.
 */
#include "sdk/ask_to_quit.h"

#include "engine/base/frame_loop.h"
#include "tests/support/commands.h"
#include "tests/support/panels.h"

namespace {

using engine::The;

class Quitting : public tests::SamplePanels {};

TEST_F(Quitting, NeedsAYes) {
  const std::string box = "UI_MessageBox_Local/Node_Dialog";
  for (const char* button : {"Cancel", "Ok"}) {
    // In the second round this checks that Cancel has left the game running.
    EXPECT_FALSE(The<engine::FrameLoop>().HasQuit());
    The<engine::Routines>().Start(pelm::AskToQuit());
    WaitUntil([&] { return Find(box) != nullptr; });
    Seconds(0.5f);
    EXPECT_EQ(tests::Tell("press " + box + "/Node_Buttons/Button_" + button), "");
    Seconds(0.5f);
  }
  EXPECT_TRUE(The<engine::FrameLoop>().HasQuit());
}

}  // namespace
