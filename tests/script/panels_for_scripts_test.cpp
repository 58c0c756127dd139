/*
 * Here Lua scripts use panels and the helpers around them, while the C++ side steps the frames.
 * Scripts leave what they saw in global variables, which later calls of Run read back, so the
 * pieces of a test depend on each other's order. Bundles are set up before a script or a command
 * asks for a panel from them.
 */
#include <limits>

#include "engine/base/loading_time.h"
#include "script/panels/panel_manager.h"
#include "tests/support/bundles.h"
#include "tests/support/commands.h"
#include "tests/support/script_world.h"

namespace {

/// Scripts with the templates of the sample package.
class ScriptsWithPanels : public tests::ScriptWorld {
 protected:
  ScriptsWithPanels() { tests::StartSample(); }
};

TEST_F(ScriptsWithPanels, OpenAndCloseThem) {
  // The bundle's folder is the panel's name in lower case, while the template keeps the name as it
  // is written.
  tests::StartBundles({{"ui_shop_panel/UI_Shop_Panel.template.json", R"({"Area": {}, "children": [
    {"name": "Title", "Area": {}, "Text": {"text": "Shop"}}, {"name": "Icon", "Area": {}, "Image": {}}]})"}});
  // The global table named like the panel serves as its module, whose Awake and OnDestroy are
  // called. Each leaves a sign in `story`, so the order of births and ends can be read from it.
  scripts.DoString(R"(
    story = ''
    UI_Shop_Panel = {
      Awake = function(object) awake, story = object.name, story .. '+' end,
      OnDestroy = function() story = story .. '-' end,
    }
    shop = { coins = 3 }
    LuaFramework.PanelManager.CreatePanel('UI_Shop_Panel', function(self, panel)
      opened = panel
      coins = self.coins
    end, shop))");
  Frames(3);
  // The name comes from Awake and the 3 from `shop`, which reaches the callback as its `self`.
  EXPECT_EQ(Run("return awake .. coins"), "UI_Shop_Panel3");
  EXPECT_EQ(Run("return UITools.GetComponentByFindChild(opened, 'Title', 'Text').text"), "Shop");
  EXPECT_EQ(Run("UITools.SetImagesColorInChildren(opened, 1, 0, 0, 1) "
                "return UITools.GetComponentInChildren(opened, 'Image').color.g"),
            0.0);
  // The picture's width is that of the rectangle asked for, 8, and not that of the screen.
  EXPECT_EQ(Run("return opened:Add('UITools'):CaptureScreen(UITools.GetObjByFindChild(nil, 'UICamera'):Get('Camera'), "
                "Engine.Rect.New(0, 0, 8, 8)).width"),
            8.0);
  scripts.DoString("LuaFramework.PanelManager.ClosePanelUI(opened)");
  Frames(1);
  EXPECT_EQ(Run("return UITools.GetObjByFindChild(nil, 'UI_Shop_Panel')"), nullptr);

  scripts.DoString(R"(
    local function Open() LuaFramework.PanelManager.CreatePanel('UI_Shop_Panel', function(_, panel) opened = panel end, {}) end
    Again = function() LuaFramework.PanelManager.ClosePanelUI(opened) Open() end
    Open())");
  Frames(3);
  // `story` already holds \"+-\" from the first part and isn't reset. Opening adds \"+\", and
  // closing and opening in one call must add \"-\" before \"+\"; a new panel that woke before the
  // old one ended would give \"+-++-\".
  scripts.DoString("Again()");
  Frames(3);
  EXPECT_EQ(Run("return story"), "+-+-+") << "the module forgets the old panel before it meets the new one";
}

TEST_F(ScriptsWithPanels, HearOfThoseThatACommandOpens) {
  tests::StartBundles({{"ui_shop_panel/UI_Shop_Panel.template.json", R"({"Area": {}})"}});
  // This function hears of panels that weren't opened by a script, and keeps the panel for the
  // steps below.
  scripts.DoString("Panels = { Opened = function(panel) opened = panel end }");
  // With no time allowed for loading the panel can't be there soon; the delayed call lifts the
  // limit. The command therefore has to wait for the panel before it can answer with the path.
  engine::LoadingTime::most = 0;
  Make("Bell").Add<engine::Behaviour>().CallAfter(
      3, [] { engine::LoadingTime::most = std::numeric_limits<double>::infinity(); });

  const std::string path = "UICanvas/GUIRoot/UI_Shop_Panel";
  EXPECT_EQ(tests::Tell("panel UI_Shop_Panel"), path) << "also if it comes late";
  scripts.DoString("opened:SetActive(false)");
  EXPECT_EQ(tests::Tell("panel UI_Shop_Panel"), path);
  EXPECT_EQ(Run("return opened.active"), true) << "it was only hidden";

  // One letter differs from the bundle's name, so the command must report a failure instead of
  // waiting on.
  EXPECT_EQ(tests::Tell("panel UI_Ship_Panel"), "error: it didn't open; the log says why");
  ExpectLogged("no this prefab:ui_ship_panel");
}

TEST_F(ScriptsWithPanels, FadeTheScreenAndCountDown) {
  scripts.DoString(R"(
    UI_FadeInOut_Manager.GetInst():FadeIn(0.1, function() faded = true end, nil)
    LuaFramework.LuaHelper.GetNetConnectingControl():ShowUI(FloatType.IntToEnum(0)))");
  // Longer than the fade of 0.1, so its callback has run by then.
  Seconds(0.3f);
  EXPECT_EQ(Run("return faded"), true);
  EXPECT_EQ(Run("return UI_FadeInOut_Manager.IsExist()"), true);
  // Closing counts at once: the same script that closes it already sees that it no longer exists.
  EXPECT_EQ(Run("UI_FadeInOut_Manager.GetInst():CloseUI() return UI_FadeInOut_Manager.IsExist()"), false);

  Make("Label").Add<engine::Component>();
  // A countdown from 0 with the tag 7. The finishing function gets the table of SetSelf first and
  // the tag second, which makes \"tea\" and 7 into \"tea7\" in the frames that follow.
  EXPECT_EQ(Run(R"(
    local timer = UITools.GetObjByFindChild(nil, 'Label'):Add('CountDownTimer')
    timer.OnTimerFinished = function(self, tag) finished = self.name .. tag end
    timer:SetSelf({ name = 'tea' })
    timer:StartTimer(0, 7)
    return timer:GetSavedTime())"),
            0.0);
  Frames(2);
  EXPECT_EQ(Run("return finished"), "tea7");
}

TEST_F(ScriptsWithPanels, PutBubblesOverHeads) {
  Make("Ada");
  // The callback is set before the text, since the bubble's object comes some frames later and is
  // then handed to it. Its name is \"Ada\" with a suffix.
  EXPECT_EQ(Run(R"(
    local bubble = UITools.GetObjByFindChild(nil, 'Ada'):Add('BubbleInfo')
    bubble.UIOffset = Engine.Vector3.New(0, 2, 0)
    bubble.LoadUIObjCompleteCall = function(object) shown = object.name end
    bubble:SetText('Ada', 'Ahoy!')
    return bubble.UIOffset.y)"),
            2.0);
  Frames(3);
  EXPECT_EQ(Run("return shown"), "Ada_BubbleInfo");
}

}  // namespace
