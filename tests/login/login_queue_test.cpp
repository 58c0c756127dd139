#include "engine/ui/text.h"
#include "login/login_queue_manager.h"
#include "login/register.h"
#include "tests/script/panels.h"
#include "tests/support/commands.h"

namespace {

class LoginQueue : public tests::Panels {
 protected:
  LoginQueue() {
    pelm::RegisterLogin();
    Bundle("UI_LoginQueue_Panel", R"({
      "name": "UI_LoginQueue_Panel", "layer": "UI", "Area": {},
      "UI_LoginQueue_Panel_Update": { "m_TextContent": "Text", "m_Btn": "Leave" },
      "children": [
        { "name": "Text", "Text": { "catchesPointer": false } },
        { "name": "Leave", "Area": {}, "Image": {}, "Button": {} }
      ]
    })");
  }
  static std::string Shown() {
    const engine::SceneObject* text = Find("UI_LoginQueue_Panel/Text");
    return text ? text->Get<engine::Text>()->GetText() : "nothing";
  }
  void Click() {
    Seconds(0.3f);
    EXPECT_EQ(tests::Tell("press UI_LoginQueue_Panel/Leave"), "");
    Frames(1);
  }
  pelm::LoginQueueManager& queue = pelm::LoginQueueManager::Instance();
};

TEST_F(LoginQueue, TellsThePlaceUntilThePlayerLeavesOrGetsIn) {
  std::string clicked;
  queue.CloseNoticeUI();
  queue.ShowLoginQueueUI("12th", [&](engine::SceneObject& button) { clicked += button.name; });
  queue.UpdateContent("too early");
  Frames(5);
  EXPECT_EQ(Shown(), "12th");
  queue.UpdateContent("11th");
  EXPECT_EQ(Shown(), "11th");
  Click();
  EXPECT_EQ(clicked, "Leave");

  queue.ShowLoginQueueUI("10th", {});
  EXPECT_EQ(Shown(), "10th");
  Click();
  EXPECT_EQ(clicked, "Leave");
  EXPECT_EQ(Shown(), "nothing");

  queue.ShowLoginQueueUI("9th", {});
  Frames(5);
  EXPECT_EQ(Shown(), "9th");
  queue.CloseNoticeUI();
  Frames(1);
  EXPECT_EQ(Shown(), "nothing");
}

}  // namespace
