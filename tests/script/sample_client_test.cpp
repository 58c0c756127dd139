/*
 * The whole client is started with its sample package and then used as a player would use it, by
 * commands that press buttons, type and read texts. The fixture's constructor returns after
 * waiting for the harbour panel, so each test begins with the client running. The second test
 * resets the game and starts it again within the same process.
 */
#include "assets/resource_manager.h"
#include "engine/ui/text.h"
#include "framework/facade/app_facade.h"
#include "framework/game/game_manager.h"
#include "framework/main.h"
#include "launch/register.h"
#include "script/register.h"
#include "tests/script/panels.h"
#include "tests/support/commands.h"

namespace {

using pelm::GameManager;
using tests::Tell;

/// The client with its sample package, from its start on.
class SampleClient : public tests::Panels {
 protected:
  SampleClient() {
    tests::PackSample();
    pelm::RegisterScript();
    pelm::RegisterLaunch();
    // The game manager is created in the callback, so the game begins only when loading has
    // reported back.
    pelm::ResourceManager::GetInst().LoadResource([] { pelm::Main::CreateGameManagerObj(); });
    WaitUntil([] { return Find("UI_Harbour_Panel") != nullptr; });
  }

  /// Clicks that follow each other too fast don't count.
  std::string Click(const std::string& button) {
    Seconds(0.3f);
    return Tell("press " + button);
  }
  // Gives \"none\" if the text object isn't there, so a missing notice shows up as a failed
  // comparison and not as a crash.
  static std::string Notice() {
    const engine::SceneObject* text = Find("UI_MessageInfo_Panel/Node_Notice/Image_BG/Text");
    return text ? text->Get<engine::Text>()->GetText() : "none";
  }
};

TEST_F(SampleClient, OpensAPanelWhoseButtonsReachItsScript) {
  ASSERT_TRUE(Find("UI_Harbour_Panel"));
  // Pressed without a name first: the script must answer with a notice and not with a ship.
  EXPECT_EQ(Click("Buttons/Stay"), "");
  Frames(3);
  EXPECT_EQ(Notice(), "She needs a name first");

  EXPECT_EQ(Tell("type Orders/ShipName Ada"), "");
  EXPECT_EQ(Click("Buttons/Stay"), "");
  // The command writes a text with its quotes, so they belong to the expected answer.
  EXPECT_EQ(Tell("get Content/Ada/State text"), "\"at the quay\"");
  EXPECT_EQ(Click("Buttons/Leave"), "");
  EXPECT_EQ(Tell("get Content/Ada/State text"), "\"at sea\"");
  EXPECT_EQ(Notice(), "Fair winds, Ada!");
}

TEST_F(SampleClient, BeginsAnewAfterAReset) {
  auto* game = pelm::AppFacade::Instance().GetManager<GameManager>("GameManager");
  // Reset runs as a routine over several frames; only after them are the panel and the
  // `initialize` flag gone.
  game->StartRoutine(game->Reset());
  Frames(10);
  EXPECT_FALSE(GameManager::initialize);
  EXPECT_FALSE(Find("UI_Harbour_Panel"));

  // The flag is static to the resource manager and not to this game, so the test clears it itself
  // before Init runs a second time.
  pelm::ResourceManager::GetInst().ResourceLoadOk = false;
  game->Init();
  WaitUntil([] { return Find("UI_Harbour_Panel") != nullptr; });
  EXPECT_TRUE(Find("UI_Harbour_Panel"));
  EXPECT_EQ(Click("Window/Close"), "");
  Frames(1);
  EXPECT_FALSE(Find("UI_Harbour_Panel"));
}

}  // namespace
