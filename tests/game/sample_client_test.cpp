/*
 * Plays the sample game through its panels as a person would, by commands that press, type and
 * drag, and compares the texts, notices and log that follow. SampleClient starts the game and
 * opens the harbour, where most of the tests begin; an empty answer to a press means that it
 * worked. What happens to the ships outlasts closing the harbour's panel, but a reset brings the
 * first state back. The last test starts from bundles of its own instead.
 */
#include <gmock/gmock.h>

#include "engine/ui/graphics/text.h"
#include "game/game_manager.h"
#include "script/boxes/ui_message_box_manager.h"
#include "script/ui/ui_tools.h"
#include "tests/support/commands.h"
#include "tests/support/game.h"

namespace {

using pelm::GameManager;
using pelm::ResourceManager;
using tests::Tell;

using Client = tests::Game;

class SampleClient : public Client {
 protected:
  SampleClient() {
    StartSampleGame();
    Enter();
  }

  void Enter() {
    Tell("panel UI_Harbour_Panel");
    WaitUntil([] { return Find("UI_Harbour_Panel") != nullptr; });
    Frames(5);
  }

  /// Clicks that follow each other too fast don't count.
  std::string Click(const std::string& button) {
    Seconds(0.3f);
    const std::string answer = Tell("press " + button);
    Frames(5);
    return answer;
  }
  // A missing object gives "none", so a comparison fails with a readable value. An object that is
  // there must have a Text itself.
  static std::string TextOf(const std::string& path) {
    const engine::SceneObject* object = Find(path);
    return object ? object->Get<engine::Text>()->GetText() : "none";
  }
  void LetShipsComeAndGo();
  static std::string Notice() { return TextOf("UI_MessageInfo_Panel/Node_Notice/Image_BG/Text"); }
};

// Expects four ships with 海燕号 among them. Welcome makes five, No keeps them and Yes leaves four,
// but without her. A second call in the same game would find no Leave button of hers, so a reset
// has to come between.
void SampleClient::LetShipsComeAndGo() {
  EXPECT_EQ(TextOf("UI_Harbour_Panel/Quay/Count"), "4 ships");
  EXPECT_EQ(Click("Quay/Welcome"), "");
  EXPECT_EQ(TextOf("UI_Harbour_Panel/Quay/Count"), "5 ships");
  EXPECT_EQ(TextOf("UI_Harbour_Panel/Greeting/Words"), "Xin chào!");

  EXPECT_EQ(Click("海燕号/Leave"), "");
  EXPECT_EQ(Click("UI_Question_Panel/Window/Buttons/No"), "");
  EXPECT_EQ(TextOf("UI_Harbour_Panel/Quay/Count"), "5 ships");
  EXPECT_EQ(Click("海燕号/Leave"), "");
  EXPECT_EQ(Click("UI_Question_Panel/Window/Buttons/Yes"), "");
  EXPECT_EQ(TextOf("UI_Harbour_Panel/Quay/Count"), "4 ships");
  EXPECT_EQ(Notice(), "Fair winds, 海燕号!");
  EXPECT_THAT(Tell("sounds"), testing::HasSubstr("horn"));
}

TEST_F(SampleClient, LetsShipsComeAndGo) {
  LetShipsComeAndGo();
  EXPECT_EQ(Click("UI_Harbour_Panel/Leave"), "");
  Enter();
  EXPECT_FALSE(Find("UI_Harbour_Panel/Quay/Ships/Window/Content/海燕号")) << "she is still at sea";
  EXPECT_EQ(Click("Buttons/Office"), "");
  EXPECT_EQ(Tell("get UI_Office_Panel/Window/Harbour/Ships/Window/Content/海燕号/State text"), "\"at sea\"");
}

TEST_F(SampleClient, TurnsDayIntoNight) {
  EXPECT_EQ(Click("Buttons/Light"), "");
  Seconds(1.5f);
  EXPECT_EQ(TextOf("UI_Harbour_Panel/Buttons/Light/Label"), "Day breaks");
  EXPECT_EQ(Click("Buttons/Light"), "") << "the fade doesn't catch touches any more";
}

TEST_F(SampleClient, HasAnOfficeWithEveryControl) {
  EXPECT_EQ(Click("Buttons/Office"), "");
  EXPECT_EQ(Click("Buttons/Stay"), "");
  EXPECT_EQ(Notice(), "She needs a name first");
  EXPECT_EQ(Tell("type Orders/ShipName Ada"), "");
  EXPECT_EQ(Click("Buttons/Stay"), "");
  EXPECT_EQ(Tell("get Content/Ada/State text"), "\"at the quay\"");
  // Tell is used here because Click would first wait 0.3 seconds, and this press has to follow the
  // last one closely.
  EXPECT_EQ(Tell("press Window/Close"), "");  // just after the last click
  Frames(2);
  EXPECT_FALSE(Find("UI_Office_Panel"));
  EXPECT_TRUE(Find("UI_Harbour_Panel/Quay/Ships/Window/Content/Ada"));
  EXPECT_EQ(TextOf("UI_Harbour_Panel/Quay/Count"), "5 ships");
}

TEST_F(SampleClient, HasAPageForEveryWidget) {
  EXPECT_EQ(Click("UI_Harbour_Panel/Widgets"), "");
  // Counting down leaves Entry0 open at the end, the page whose title and lines the next steps
  // need.
  for (int page = 11; page >= 0; --page) {
    EXPECT_EQ(Click("Menu/Window/Content/Entry" + std::to_string(page)), "");
    Seconds(0.5f);
  }
  EXPECT_EQ(TextOf("UI_Widgets_Panel/Window/Title"), "Rows and grids");
  EXPECT_EQ(Tell("drag Line2 Line5 0.2"), "");
  EXPECT_EQ(Click("Window/Close"), "");
  EXPECT_FALSE(Find("UI_Widgets_Panel"));
}

TEST_F(SampleClient, BeginsAnewAfterAReset) {
  auto* game = pelm::AppFacade::Instance().GetManager<GameManager>("GameManager");
  for (int visit = 1; visit <= 3; ++visit) {
    LetShipsComeAndGo();
    EXPECT_EQ(Click("Buttons/Office"), "");
    auto& boxes = pelm::UI_MessageBox_Manager::GetInst();
    // Nobody answers this box, and yet the next visit must be able to show the same unique one
    // again.
    EXPECT_TRUE(boxes.ShowMessageBox_OK({.ContentText = "Stay?", .NeedUnique = true})) << "visit " << visit;

    // A panel that is still on its way when the others close.
    Tell("script UI_Office_Panel.OnDestroy = function() Panels.Open('UI_Question_Panel') end");
    // Closing the office runs its OnDestroy, which opens the question panel in the midst of this
    // call. After the reset that panel must be gone as well.
    pelm::UITools::HideAllUI(true);

    game->StartRoutine(game->Reset());
    Frames(10);
    EXPECT_FALSE(GameManager::initialize);
    EXPECT_FALSE(Find("UI_Harbour_Panel"));
    EXPECT_FALSE(Find("UI_Question_Panel"));
    ResourceManager::GetInst().ResourceLoadOk = false;
    game->Init();
    WaitUntil([] { return GameManager::initialize; });
    Enter();
  }
}

TEST_F(SampleClient, ShowsWritersOfDialoguesEverybodyInTurn) {
  Tell("scene Try_Dialogue");
  WaitUntil([] { return Find("UI_Talk_Panel/Speaker/Mira_1_uidoll") != nullptr; });
  Tell("Next");
  WaitUntil([] { return Find("UI_Talk_Panel/Speaker/Bram_1_uidoll") != nullptr; });
}

TEST_F(SampleClient, HoldsNobodyInADialogueThatIsMissing) {
  const auto talk = [this](const std::string& number) {
    Tell("script GL_DialogueCtrl.Talk(" + number + ", function() print('over " + number + "') end)");
    Frames(10);
  };
  // Dialogue 1 is still open when 99 is asked for. The missing one logs an error, yet both
  // callbacks run and the panel closes, so a script that waits for the end goes on.
  talk("1");
  EXPECT_TRUE(Find("UI_Talk_Panel"));
  talk("99");
  ExpectLogged("There is no dialogue 99");
  EXPECT_THAT(info, testing::IsSupersetOf({"over 1", "over 99"}));
  EXPECT_FALSE(Find("UI_Talk_Panel"));

  // Lua counts from 1, so this takes out the sixth row. Dialogue 2 then shows a number after a
  // question mark in place of the lost words, and one press on Next still ends it.
  Tell("script table.remove(Tables.Rows('normal/DialogueWords'), 6)");
  talk("2");
  Seconds(1);
  EXPECT_EQ(TextOf("UI_Talk_Panel/Paper/Words"), "?2101");
  EXPECT_EQ(Click("UI_Talk_Panel/Next"), "");
  EXPECT_THAT(info, testing::Contains("over 2"));
  EXPECT_FALSE(Find("UI_Talk_Panel"));
}

TEST_F(Client, SaysWhichPanelOrScriptIsMissingAndGoesOn) {
  const std::string none = R"({"id": []})";
  // These bundles hold neither UI_Shop_Panel nor Base/Game_C. The start logs both names and leaves
  // initialize false, but the client still answers the tree command.
  tests::PackBundles({{"lua_config_normal/BadWords.json", none},
                      {"lua_config_normal/CodeRanges.json", none},
                      {"ui_netconnecting_panel/UI_NetConnecting_Panel.template.json", "{}"},
                      {"lua_64/Main.lua", "function Main() end"},
                      {"lua_64/PreLoad.lua", "LuaFramework.PanelManager.CreatePanel('UI_Shop_Panel', nil, nil)"}});
  Start();
  ExpectLogged("no this prefab:ui_shop_panel");
  ExpectLogged("must preload before use this method:lua_base_64.ormun3d,Game_C.lua");
  ExpectLogged("cannot open Base/Game_C: No such file");
  EXPECT_FALSE(GameManager::initialize);
  EXPECT_NE(Tell("tree"), "");
}

}  // namespace
