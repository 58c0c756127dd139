/*
 * Checks when the waiting panel is seen and how much of it. ShowUI and HideUI are called in pairs
 * for a kind of waiting, and Look lets the delay pass and then names what is there: nothing, a
 * bare panel that catches touches, a plain picture or one with words.
 */
#include "script/boxes/ui_waiting_panel_manager.h"
#include "tests/support/panels.h"

namespace {

using pelm::FloatType;
using pelm::UI_Waiting_Panel_Manager;

class WaitingPanel : public tests::SamplePanels {
 protected:
  // The manager is asked for first, then two frames pass so that its panel can load.
  WaitingPanel() {
    UI_Waiting_Panel_Manager::GetInstance();
    Frames(2);
  }
  /// After everybody has waited long enough to be told.
  std::string Look() {
    Seconds(0.6f);
    if (!Find("UI_NetConnecting_Panel")) return "hidden";
    if (!Find("UI_NetConnecting_Panel/Image_BG")) return "catches touches";
    return Find("UI_NetConnecting_Panel/Image_BG/Image/Text") ? "words" : "plain";
  }
  UI_Waiting_Panel_Manager& waiting = UI_Waiting_Panel_Manager::GetInstance();
};

TEST_F(WaitingPanel, IsThereUntilNobodyWaits) {
  EXPECT_EQ(Look(), "hidden");
  waiting.ShowUI(FloatType::NORMALWAITTING);
  // Nothing is seen right after the call; the picture comes with the delay inside Look.
  EXPECT_FALSE(Find("UI_NetConnecting_Panel/Image_BG"));
  EXPECT_EQ(Look(), "plain");
  waiting.ShowUI(FloatType::NETCONNECTING);
  // Waits are counted: two calls of ShowUI need two of HideUI before the words go. The plain
  // picture then returns, since the normal wait is still open.
  waiting.ShowUI(FloatType::NETCONNECTING);
  EXPECT_EQ(Look(), "words");
  waiting.HideUI(FloatType::NETCONNECTING);
  EXPECT_EQ(Look(), "words");
  waiting.HideUI(FloatType::NETCONNECTING);
  EXPECT_EQ(Look(), "plain");
  waiting.HideUI(FloatType::NORMALWAITTING);
  EXPECT_EQ(Look(), "hidden");

  waiting.ShowUI(FloatType::NETCONNECTING);  // soon over, so nobody sees it
  waiting.HideUI(FloatType::NETCONNECTING);
  EXPECT_EQ(Look(), "hidden");
}

TEST_F(WaitingPanel, CanBeSilent) {
  waiting.SetSilentMode(true);
  waiting.ShowUI(FloatType::NETCONNECTING);
  EXPECT_EQ(Look(), "catches touches");
  waiting.SetSilentMode(false);
  EXPECT_EQ(Look(), "words");
  // The wait is still open here. Silent mode alone keeps the panel to catch touches, while the
  // forced one takes that away too.
  waiting.SetForceSilentMode(true);
  EXPECT_EQ(Look(), "hidden");
}

TEST_F(WaitingPanel, ComesAnewAfterItWasClosed) {
  waiting.ShowUI(FloatType::NETCONNECTING);
  // From here on the tests ask for the instance anew, because the member waiting refers to the one
  // that is closed.
  waiting.ClosedUI();
  UI_Waiting_Panel_Manager::GetInstance().ClosedUI();  // before the next one has loaded
  UI_Waiting_Panel_Manager::GetInstance();
  Frames(2);
  EXPECT_EQ(Look(), "hidden");
  UI_Waiting_Panel_Manager::GetInstance().ShowUI(FloatType::NETCONNECTING);
  EXPECT_EQ(Look(), "words");
}

}  // namespace
