/*
 * Shows a notice of the login and follows it from its text to the links it opens. The fixture
 * closes the notice that the login itself brought, so that the panel found later is the test's
 * own. The steps build on each other: pressing the button closes the panel and leaves the notice
 * seen for the day, which the later calls rely on.
 */
#include <gmock/gmock.h>

#include "engine/device/device.h"
#include "engine/ui/graphics/text.h"
#include "tests/support/finger.h"
#include "tests/support/launch_world.h"
#include "update/notice/notice_manager.h"

namespace {

using engine::The;
using pelm::NoticeInfoType;
using pelm::NoticeManager;
using testing::ElementsAre;
using testing::HasSubstr;

class Notices : public tests::LaunchWorld {
 protected:
  Notices() {
    Start();
    RunToLogin();
    notices.CloseNoticeUI();  // that of the login
  }
  static constexpr const char* kPanel = "UI_ServerNotice2_Panel";
  NoticeManager& notices = NoticeManager::Instance();
};

TEST_F(Notices, ShowTheirParagraphsOnceADay) {
  ASSERT_TRUE(notices.Load(R"([{"type": 3, "show": 1, "title": "Ahoy", "btntext": "Read", "url": "https://example.com/",
      "onceoneday": 1, "skip": 1, "noticeversion": "2.0.0", "content": "The lanterns are lit.\n|\n|)"
                           "Captains from far away want to know one thing most of all, and so do we: "
                           "<a href=https://example.com/ships>where the ships go this evening, and "
                           R"(which of them will be back by noon</a>"}])"));
  EXPECT_TRUE(notices.ShowNoticeUI(NoticeInfoType::LoginNotice, {}));
  Run([] { return Find(kPanel) != nullptr; });
  Frames(2);
  std::vector<std::string> texts;
  // Inactive children are passed over, so the texts are just what the player sees. The two
  // separators in a row in the content must not leave an empty paragraph between the two.
  for (const auto* item : Find(std::string(kPanel) + "/Node_Notice/Paragraphs/Content")->Children()) {
    if (item->IsActive()) texts.push_back(item->Get<engine::Text>()->GetText());
  }
  EXPECT_THAT(texts, ElementsAre("The lanterns are lit.", HasSubstr("where the ships go")));
  // The second paragraph holds the link. It is tapped before the button, because the button closes
  // the panel, and the order of the opened addresses shows both.
  tests::Finger().Tap(*Find(std::string(kPanel) + "/Node_Notice/Paragraphs/Content/Paragraph1"));
  Press(std::string(kPanel) + "/Node_Notice/Button_Goto");
  EXPECT_THAT(The<engine::Device>().opened, ElementsAre("https://example.com/ships", "https://example.com/"));
  EXPECT_FALSE(Find(kPanel));
  EXPECT_FALSE(notices.ShowNoticeUI(NoticeInfoType::LoginNotice, {}));
  notices.ClearNoticeVersion();
  // The last argument marks a notice the player asked for. It is shown after the memory was
  // cleared, and it counts as seen again for the call below.
  EXPECT_TRUE(notices.ShowNoticeUI(NoticeInfoType::LoginNotice, {}, "", "", true));
  EXPECT_FALSE(notices.ShowNoticeUI(NoticeInfoType::LoginNotice, {})) << "who asked for it has seen it";
}

}  // namespace
