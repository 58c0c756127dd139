/*
 * Shows message boxes through their manager and checks their texts, buttons and callbacks. Boxes
 * form a stack: a new one covers the one before, and closing it brings that one back. The tests
 * find the visible box by its path under kPanel, press buttons through Tell and collect callbacks
 * in `heard`.
 */
#include "engine/ui/graphics/text.h"
#include "script/boxes/ui_message_box_manager.h"
#include "script/panels/panel_manager.h"
#include "tests/support/commands.h"
#include "tests/support/panels.h"
#include "tests/support/places.h"

namespace {

using engine::The;
using pelm::UI_MessageBox_Manager;
using tests::Tell;

const std::string kPanel = "UI_MessageBox_Local/";

/// With the template of the sample package.
class MessageBoxes : public tests::Panels {
 protected:
  // `boxes` is set before this body runs, which works because the template's folder matters when a
  // box is shown, not when the manager is fetched.
  MessageBoxes() { The<engine::Folders>().package = tests::Places::Sample() + "/package"; }

  // Empty also when there is no box, which the tests use as the sign that none is left.
  static std::string Content() {
    const engine::SceneObject* text = Find(kPanel + "Node_Dialog/Text_Content");
    return text ? text->Get<engine::Text>()->GetText() : "";
  }
  static bool Shows(const std::string& part) { return Find(kPanel + part) != nullptr; }
  /// With the box that was closed gone.
  void Close() {
    boxes.CloseUI();
    Frames(1);
  }

  UI_MessageBox_Manager& boxes = UI_MessageBox_Manager::GetInst();
  std::vector<std::string> heard;
  std::function<void()> Hear(const std::string& what) {
    return [this, what] { heard.push_back(what); };
  }
};

TEST_F(MessageBoxes, TellWhichButtonWasPressed) {
  EXPECT_TRUE(boxes.ShowMessageBox_OKCancel({.ContentText = "Go on?",
                                             .OkFunc = Hear("ok"),
                                             .CancelFunc = Hear("cancel"),
                                             .CancelBtnText = "Never",
                                             .GoneFunc = Hear("gone")}));
  Frames(1);
  EXPECT_EQ(Content(), "Go on?");
  EXPECT_EQ(Tell("press Button_Ok"), "");
  EXPECT_EQ(Tell("press Button_Cancel"), "");
  EXPECT_EQ(heard, (std::vector<std::string>{"ok", "cancel"}));
  // The buttons just call their functions; the box stays until it is closed.
  EXPECT_EQ(Content(), "Go on?");
  EXPECT_EQ(Find("Button_Ok/Label")->Get<engine::Text>()->GetText(), "CONFIRM");
  EXPECT_EQ(Find("Button_Cancel/Label")->Get<engine::Text>()->GetText(), "Never");
  Close();
  EXPECT_EQ(Content(), "");
  // Once a button has answered, GoneFunc isn't called any more.
  EXPECT_EQ(heard.size(), 2u);
}

TEST_F(MessageBoxes, LieBeforeEveryPanel) {
  // The wall comes later, covers the screen and has order 1000, so the press gets through only if
  // the box lies above that.
  boxes.ShowMessageBox_OK({.ContentText = "Go on?", .OkFunc = Hear("ok")});
  Package("UIPrefab/UI_Wall", R"({"Area": {"anchorMin": [0, 0], "anchorMax": [1, 1]}, "Image": {},
                                  "Canvas": {"ownOrder": true, "order": 1000}})");
  pelm::PanelManager::CreatePanel("UIPrefab/UI_Wall", {}, true);
  Frames(1);
  EXPECT_EQ(Tell("press Button_Ok"), "");
  EXPECT_EQ(heard.size(), 1u);
}

TEST_F(MessageBoxes, ComeBackWhenTheNextOneIsClosed) {
  boxes.ShowMessageBox_Tips("A", Hear("A"));
  EXPECT_FALSE(Shows("Node_Dialog/Node_Buttons/Button_Ok"));
  boxes.ShowMessageBox_OK({.ContentText = "B", .IsShowOkBtnIcon = false});
  boxes.ShowMessageBox_OKCancel({.ContentText = "C"});
  Frames(1);
  EXPECT_EQ(Content(), "C");
  Close();
  // B returns with its own settings, not those of C: no icon and no cancel button.
  EXPECT_EQ(Content(), "B");
  EXPECT_TRUE(Shows("Node_Dialog/Node_Buttons/Button_Ok"));
  EXPECT_FALSE(Shows("Node_Dialog/Node_Buttons/Button_Ok/Image_Icon"));
  EXPECT_FALSE(Shows("Node_Dialog/Node_Buttons/Button_Cancel"));
  Close();
  EXPECT_FALSE(Shows("Node_Dialog/Node_Buttons/Button_Ok"));
  Tell("press Button_BG");
  EXPECT_EQ(heard, (std::vector<std::string>{"A"}));
  Close();
  // One close more than there are boxes must change nothing.
  Close();
  EXPECT_EQ(Content(), "");
}

TEST_F(MessageBoxes, WithOneTextAreShownOnce) {
  // The text is what identifies a box; NeedUnique = false lets a second one with the same text
  // through.
  const pelm::UI_MessageBox_Info box{.ContentText = "Offline"};
  EXPECT_TRUE(boxes.ShowMessageBox_OK(box));
  EXPECT_FALSE(boxes.ShowMessageBox_OK(box));
  boxes.ShowMessageBox_OK({.ContentText = "Another", .NeedUnique = false});
  boxes.ShowMessageBox_OK({.ContentText = "Another", .NeedUnique = false});
  EXPECT_FALSE(boxes.ShowMessageBox_OK(box));  // it waits to come back
  boxes.ClearAll();
  EXPECT_TRUE(boxes.ShowMessageBox_OK(box));
  // Destroys the box without telling the manager; a frame later its text counts as free again.
  pelm::PanelManager::Clear();
  Frames(1);
  EXPECT_TRUE(boxes.ShowMessageBox_OK(box));
}

TEST_F(MessageBoxes, TellWhoWaitsThatThereWillBeNoAnswer) {
  boxes.ShowMessageBox_OK({.ContentText = "A", .GoneFunc = Hear("A")});
  boxes.ShowMessageBox_OK({.ContentText = "B", .GoneFunc = Hear("B")});
  Frames(1);
  // A is merely covered by B, and that doesn't count as gone.
  EXPECT_TRUE(heard.empty());
  Close();
  EXPECT_EQ(heard, (std::vector<std::string>{"B"}));
  pelm::PanelManager::Clear();
  Frames(1);
  EXPECT_EQ(heard, (std::vector<std::string>{"B", "A"}));

  // Without a template nothing can be shown, so GoneFunc is called at once, with no frame between.
  The<engine::Folders>().package = "nowhere";
  EXPECT_FALSE(boxes.ShowMessageBox_OK({.ContentText = "C", .GoneFunc = Hear("C")}));
  EXPECT_EQ(heard.back(), "C");
  ExpectLogged("there is no Template");
  ExpectLogged("InvalidPrefab");
}

}  // namespace
