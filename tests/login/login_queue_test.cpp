#include "engine/ui/graphics/text.h"
#include "game/register.h"
#include "login/queue/login_queue_manager.h"
#include "tests/support/commands.h"
#include "tests/support/panels.h"

namespace {

class LoginQueue : public tests::SamplePanels {
 protected:
  LoginQueue() { pelm::RegisterClient(); }

  static std::string Shown() {
    const engine::SceneObject* text = Find("UI_LoginQueue_Panel/Node_Dialog/Text_Content");
    return text ? text->Get<engine::Text>()->GetText() : "nothing";
  }
  void Click() {
    Seconds(0.3f);
    EXPECT_EQ(tests::Tell("press UI_LoginQueue_Panel/Node_Dialog/Button_Leave"), "");
    Frames(1);
  }
  pelm::LoginQueueManager& queue = pelm::LoginQueueManager::Instance();
};

TEST_F(LoginQueue, TellsThePlaceUntilThePlayerLeavesOrGetsIn) {
  std::string clicked;
  queue.CloseNoticeUI();
  queue.ShowLoginQueueUI("12th", [&](engine::SceneObject& button) { clicked += button.name; });
  queue.UpdateContent("too early");
  WaitUntil([] { return Shown() != "nothing"; });
  EXPECT_EQ(Shown(), "12th");
  queue.UpdateContent("11th");
  EXPECT_EQ(Shown(), "11th");
  Click();
  EXPECT_EQ(clicked, "Button_Leave");

  queue.ShowLoginQueueUI("10th", {});
  EXPECT_EQ(Shown(), "10th");
  Click();
  EXPECT_EQ(clicked, "Button_Leave");
  EXPECT_EQ(Shown(), "nothing");

  queue.ShowLoginQueueUI("9th", {});
  WaitUntil([] { return Shown() != "nothing"; });
  EXPECT_EQ(Shown(), "9th");
  queue.CloseNoticeUI();
  Frames(1);
  EXPECT_EQ(Shown(), "nothing");
}

}  // namespace
