#include <gmock/gmock.h>

#include <filesystem>

#include "engine/base/random.h"
#include "engine/device/preferences.h"
#include "login/account/login_record.h"
#include "login/account/stored_password.h"
#include "login/panel/server_choice.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using pelm::LoginRecord;
using pelm::ServerChoice;
using pelm::StoredPassword;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

class Account : public tests::World {};

TEST_F(Account, ServersComeInGroupsAndOneIsRecommended) {
  using State = pelm::ServerListConfig::ServerState;
  const std::vector<ServerChoice::Server> all = {
      {1, "", State::HOT}, {2, "", State::NEW}, {3, "", State::HIDE}, {9, "", State::NEW}};
  for (int seed = 0; seed < 20; ++seed) {
    The<engine::Random>().Seed(seed);
    ServerChoice choice(all, 8);
    EXPECT_EQ(choice.Shown().size(), 3u);
    EXPECT_THAT(choice.Groups(), ElementsAre(1, 2));
    EXPECT_EQ(choice.InGroup(1).size(), 2u);
    EXPECT_EQ(choice.Recommended()->id, 2) << "the last candidate is never taken";
    EXPECT_FALSE(choice.ChooseLast(3));
    EXPECT_EQ(choice.Chosen()->id, 2);
    EXPECT_TRUE(choice.ChooseLast(9));
    EXPECT_EQ(choice.Chosen()->id, 9);
  }
  EXPECT_EQ(ServerChoice({{5, "", State::MAINTAIN}}, 8).Recommended()->id, 5);
  EXPECT_FALSE(ServerChoice({}, 8).Recommended());
}

TEST_F(Account, APasswordIsRememberedButNobodyCanReadIt) {
  auto& preferences = The<engine::Preferences>();
  preferences.SetText("Password", "from an earlier client");
  EXPECT_EQ(StoredPassword::Load(), "from an earlier client");

  StoredPassword::Save("secret");
  const std::string stored = preferences.GetText("Password");
  EXPECT_THAT(stored, Not(HasSubstr("secret")));
  EXPECT_EQ(StoredPassword::Load(), "secret");
  StoredPassword::Save("secret");
  EXPECT_NE(preferences.GetText("Password"), stored);

  const std::string key = The<engine::Folders>().data + "/login.key";
  using Right = std::filesystem::perms;
  EXPECT_EQ(std::filesystem::status(key).permissions() & (Right::group_all | Right::others_all), Right::none);
  EXPECT_EQ(engine::DeleteFile(key), "");
  EXPECT_EQ(StoredPassword::Load(), "");
  StoredPassword::Save("another");
  EXPECT_EQ(StoredPassword::Load(), "another");
  StoredPassword::Forget();
  EXPECT_EQ(StoredPassword::Load(), "");
}

TEST_F(Account, KnowsWhereThePlayerHasBeen) {
  auto& preferences = The<engine::Preferences>();
  for (int zone : {12, 3, 12}) LoginRecord::Add({zone, 1});
  EXPECT_EQ(preferences.GetText("LoginRecord"), R"([{"zone":12,"level":1},{"zone":3,"level":1}])");

  preferences.SetText("LoginRecord", R"([{"level": 7, "zone": "5"}, {"zone": 6}, {"zone": 8, "level": 1}])");
  LoginRecord::Load();
  ExpectLogged("level");
  EXPECT_EQ(LoginRecord::GetAll().size(), 1u);
  EXPECT_EQ(LoginRecord::Get(5)->level, 7);
  LoginRecord::Add({6, 1});
  EXPECT_EQ(preferences.GetText("LoginRecord"), R"([{"zone":5,"level":7},{"zone":6,"level":1}])");
}

}  // namespace
