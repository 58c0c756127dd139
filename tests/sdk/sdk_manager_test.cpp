/*
 * Tests the bridge between the game and its outside services, with a local account service in the
 * place of the real one. Answers arrive in later frames, either through the listeners of a login
 * or as static flags and texts of SDKManager that the game looks at. Payment, role reports and
 * analytics are checked by what they answer or record.
 */
#include "sdk/sdk_manager.h"

#include "engine/type/convert.h"
#include "sdk/local_account_service.h"
#include "sdk/outside_service.h"
#include "sdk/talking_data_mgr.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using pelm::LocalAccountService;
using pelm::SDKManager;

class AccountBridge : public tests::World {
 protected:
  int logins = 0, failures = 0;
  // Declared before the bridge, so the replacement is in place when the bridge is made and
  // outlives it.
  engine::Replaced<pelm::AccountService, LocalAccountService> service;
  SDKManager bridge;

  void LogIn() {
    // The listener for failures is set before the login starts, so that no answer can miss it.
    bridge.SetLoginFailedListener([this] { ++failures; });
    bridge.Login([this] { ++logins; });
  }
};

TEST_F(AccountBridge, TellsOnceHowALoginEnded) {
  service->account = "mira";
  LogIn();
  EXPECT_EQ(logins, 0);  // never within the call
  Frames(3);             // the service is prepared first
  EXPECT_EQ(logins, 1);
  EXPECT_EQ(SDKManager::loginSDKCBInfo, "mira");

  // A refusal goes to the failure listener alone; the count of logins stays at 1.
  service->answer = LocalAccountService::Answer::Refuse;
  LogIn();
  Frames(2);
  EXPECT_EQ(failures, 1);
  EXPECT_EQ(logins, 1);

  service->answer = LocalAccountService::Answer::Nothing;
  LogIn();
  Frames(5);
  // A service that stays silent triggers neither listener: the sum is still the one login and the
  // one failure from before.
  EXPECT_EQ(logins + failures, 2);
}

TEST_F(AccountBridge, RaisesFlagsForALogoutAndForAnotherAccount) {
  LogIn();
  Frames(3);
  bridge.Logout();
  Frames();
  EXPECT_TRUE(SDKManager::isLogoutSucc);
  // The name of the account goes with the logout.
  EXPECT_FALSE(SDKManager::loginSDKCBInfo);

  // Here the service acts of its own accord, without a login from the game, and the bridge must
  // raise both flags and take over the new name.
  service->SwitchTo("teo");
  Frames();
  EXPECT_TRUE(SDKManager::isSwitchAcc && SDKManager::hasReceiveRelogin);
  EXPECT_EQ(SDKManager::loginSDKCBInfo, "teo");

  // This kind of logout leaves neither flag up, so the game isn't told to react to it.
  bridge.LogoutDoNotNeedRep();
  Frames();
  EXPECT_FALSE(SDKManager::isLogoutSucc || SDKManager::isSwitchAcc);
  EXPECT_TRUE(SDKManager::hasCallInitialize);
}

TEST_F(AccountBridge, NeverClaimsAPayment) {
  std::vector<std::string> answers;
  auto paid = [&](bool succeeded, std::string result) {
    answers.push_back((succeeded ? "paid " : "not paid: ") + result);
  };
  bridge.Pay("no order", engine::Callable(paid));
  bridge.Pay(R"({"item": "gems"})", engine::Callable(paid));
  Frames();
  // Of the two calls one is answered, and that answer says that nothing was paid.
  EXPECT_EQ(answers, std::vector<std::string>{"not paid: There is no payment service"});
}

TEST_F(AccountBridge, ReportsTheRoleWhenItRises) {
  engine::Replaced<pelm::PaymentRecord> reports;
  pelm::PlayerFacts facts{.id = 7, .nickname = "Mira", .level = 5};
  SDKManager::player = [&] { return facts; };
  struct {
    uint32_t value;
    int64_t level, change;
    size_t reports;
  } rows[] = {{5, 5, 1, 1}, {5, 5, 5, 0}, {5, 5, -1, 0}, {17, 5, 1, 1}, {6, 5, 1, 0}};
  for (const auto& row : rows) {
    // The record keeps growing from row to row, so the difference is what counts.
    size_t before = reports->Calls().size();
    facts.level = row.level;
    bridge.OnValueChanged(row.value, row.change, 0);
    EXPECT_EQ(reports->Calls().size() - before, row.reports) << row.value << " by " << row.change;
  }
}

TEST_F(AccountBridge, SortsOwnEventsOfTheAnalytics) {
  engine::Replaced<pelm::GameAnalytics> analytics;
  pelm::TalkingDataMgr::SetEvent("10003", "{}");
  pelm::TalkingDataMgr::SetEvent("777", "{}");
  pelm::TalkingDataMgr::SetEvent("777", "[");
  ExpectLogged("自定义打点事件777数据源异常");
  // The id 10003 is filed under a name of its own, other ids under their number. The third event
  // has broken JSON, so it is logged and not recorded.
  EXPECT_EQ(analytics->Calls(), (std::vector<std::string>{"Reward", "Event 777"}));
}

}  // namespace
