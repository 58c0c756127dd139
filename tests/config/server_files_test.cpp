#include <gmock/gmock.h>

#include "config/client/client.h"
#include "config/data/json_manager.h"
#include "config/servers/content_addresses.h"
#include "config/servers/debug_config.h"
#include "config/servers/global_config_mgr.h"
#include "config/servers/group_config.h"
#include "config/servers/package_config.h"
#include "config/servers/product_config.h"
#include "config/servers/server_list_config.h"
#include "engine/data/format.h"
#include "engine/device/device.h"
#include "sdk/sdk_manager.h"
#include "tests/support/places.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using pelm::DebugConfig;
using pelm::EnhancedPackageConfig;
using pelm::GlobalConfigMgr;
using pelm::GroupConfig;
using pelm::PackageConfig;
using pelm::ProductConfig;
using pelm::ServerListConfig;

class ServerFiles : public tests::World {
 protected:
  ServerFiles() {
    The<engine::Device>().application = "org.example.client";
    The<engine::Device>().version_code = 121;
  }
  static std::string Sample(const std::string& file) { return tests::Places::Sample() + "/server/" + file; }
};

TEST_F(ServerFiles, TheSampleLeadsToItsServers) {
  PackageConfig package;
  ASSERT_TRUE(package.LoadFile(Sample("package.json")));
  const int channel = package.FindPackage("org.example.client")->id + pelm::Client::Channel();

  GroupConfig groups;
  ASSERT_TRUE(groups.LoadFile(Sample("group.json")));
  const GroupConfig::Group* group = groups.FindGroup("1.0.0.1", channel);
  ASSERT_TRUE(group);
  EXPECT_EQ(group->channels.at(channel).urls.size(), 1u);

  auto& servers = ServerListConfig::Instance();
  ASSERT_TRUE(servers.LoadFile(Sample(group->group + "/server_list.json")));
  EXPECT_TRUE(servers.InVersion(servers.GetServerMaxVersoin()));
  EXPECT_EQ(servers.GetServerNameByID(2), "Lighthouse");
  EXPECT_EQ(servers.GetServerState(3), ServerListConfig::ServerState::MAINTAIN);

  ASSERT_TRUE(DebugConfig::Instance().LoadFile(Sample(group->group + "/debug.json")));
  EXPECT_EQ(DebugConfig::Instance().GMViewFlag(), 1);

  auto& goods = EnhancedPackageConfig::Instance();
  ASSERT_TRUE(goods.LoadFile(Sample("package_config.json")));
  EXPECT_EQ(goods.FindProductPackage()->productUrl, "product.json");
  ASSERT_TRUE(ProductConfig::Instance().LoadFile(Sample("product.json")));
  EXPECT_EQ(ProductConfig::Instance().GetProductId("month_card"), "org.example.client.month");

  EXPECT_TRUE(pelm::JsonManager::DeserializeFile<engine::Value>(Sample(group->group + "/notice.json")));
}

/// Whatever can't be read leaves what was loaded before.
TEST_F(ServerFiles, ABrokenFileChangesNothing) {
  auto& servers = ServerListConfig::Instance();
  ASSERT_TRUE(servers.LoadFile(Sample("main/server_list.json")));
  const std::string text = servers.ConfigStr();
  for (const char* broken :
       {"", "{", "null", "[]", R"({"id": 1, "name": "", "version_min": "1", "version_max": "2"})",
        R"({"id": 1, "name": "", "version_min": "1", "version_max": "2", "servers": [{"id": 5}]})"}) {
    EXPECT_FALSE(servers.Load(broken)) << broken;
    EXPECT_EQ(servers.GetServerList().size(), 3u);
    EXPECT_EQ(servers.ConfigStr(), text);
  }
  const auto* server = servers.GetServerConfig(2);
  ASSERT_TRUE(servers.Load(R"({"id": 1, "name": "", "version_min": "1", "version_max": "2", "servers": []})"));
  servers.Clear();
  EXPECT_EQ(servers.GetServerMaxVersoin(), "");
  EXPECT_EQ(server->name, "Lighthouse");  // who has one keeps it
  errors.clear();
  EXPECT_FALSE(servers.Load(R"({"id": 1, "name": "", "version_min": "1", "version_max": "2", "servers": [
      {"id": 1, "state": 1, "urls_login": [], "urls_game": []}, {"id": 2, "state": 1, "urls_login": "a"}]})"));
  ExpectLogged("server_list.json: servers[1].urls_login: a list was expected, not a text");
  const std::string mine = The<engine::Folders>().data + "/my_debug.json";
  ASSERT_EQ(engine::WriteFile(mine, "{"), "");
  EXPECT_FALSE(DebugConfig::Instance().LoadFile(mine));
  ExpectLogged(mine);
  EXPECT_FALSE(DebugConfig::Instance().LoadFile(Sample("missing.json")));
  EXPECT_FALSE(ProductConfig::Instance().Load(""));
  EXPECT_FALSE(ProductConfig::hasSeverConfig);
  errors.clear();
}

TEST_F(ServerFiles, VersionsAreComparedWhereTheirNumbersDecide) {
  const struct {
    const char *min, *max, *client;
    bool can_compare;
  } rows[] = {{"1.0.0", "1.2.0", "1.1.0.7", true}, {"1.0.0", "99", "1.1.0.7", true}, {"1.0.0", "1.1", "1.1.0.7", false},
              {"1.0.0", "1.1.O", "1.1.0", false},  {"", "1.1.0", "1.0.0", false},    {"", "1.1.0", "1.1.0", true}};
  auto& servers = ServerListConfig::Instance();
  for (const auto& [min, max, client, can_compare] : rows) {
    ASSERT_TRUE(servers.Load(engine::Format(
        R"({"id": 1, "name": "", "version_min": "{0}", "version_max": "{1}", "servers": []})", min, max)));
    EXPECT_EQ(servers.CanCompare(client), can_compare) << min << " to " << max;
  }
  errors.clear();
}

TEST_F(ServerFiles, AddressesOfContentServersAreReadWithCare) {
  using testing::ElementsAre;
  EXPECT_THAT(pelm::ReadContentAddresses("https://a.example; https://b.example/game ;http://127.0.0.1:8000/"),
              ElementsAre("https://a.example/", "https://b.example/game", "http://127.0.0.1:8000/"));
  EXPECT_THAT(pelm::ProblemsOfAddress("https://b.example/game"), ElementsAre(testing::HasSubstr("no \"/\"")));
  EXPECT_THAT(pelm::ProblemsOfAddress("http://a.example/"), ElementsAre(testing::HasSubstr("https")));
  EXPECT_THAT(pelm::ProblemsOfAddress("http://127.0.0.1:8000/"), testing::IsEmpty());
}

TEST_F(ServerFiles, AVersionCodeFindsABuildBeforeItsApplication) {
  PackageConfig config;
  ASSERT_TRUE(config.Load(R"([{"id": 1, "packages": ["org.example.client"]},
                              {"id": "2", "packages": ["org.example.other", "org.example.client@120"]}])"));
  EXPECT_EQ(config.FindPackage("org.example.client")->id, 1);
  EXPECT_FALSE(config.FindPackage("org.example.Client"));
  The<engine::Device>().version_code = 120;
  EXPECT_EQ(config.FindPackage("org.example.client")->id, 2);
}

TEST_F(ServerFiles, BlanksAroundAnAddressDoNotCount) {
  auto& servers = ServerListConfig::Instance();
  ASSERT_TRUE(servers.Load(R"({"id": 1, "name": "", "version_min": "1", "version_max": "2", "servers": [
      {"id": 1, "state": 1, "urls_login": [" a.example:7000"], "urls_game": ["a.example:7001 "]}]})"));
  EXPECT_EQ(servers.GetServerConfig(1)->urls_login.front(), "a.example:7000");
  EXPECT_EQ(servers.GetServerConfig(1)->urls_game.front(), "a.example:7001");
}

/// What people write by hand costs no more than itself.
TEST_F(ServerFiles, NumbersMayStandForTexts) {
  GroupConfig groups;
  ASSERT_TRUE(
      groups.Load(R"([{"id": 1, "name": 5, "version": 1.5, "group": 7, "channels": [{"id": "7", "urls": []}]}])"));
  EXPECT_EQ(groups.FindGroup("1.5.9", 7)->group, "7");
  EXPECT_FALSE(groups.Load(R"([{"id": 1, "channels": [{"id": 7, "urls": [5]}]}])"));
  ExpectLogged("group.json: [0].channels[0].urls[0]: a text was expected, not a number");
  EXPECT_TRUE(DebugConfig::Instance().Load(R"({"languages": ["English", 5]})"));
  errors.clear();
}

TEST_F(ServerFiles, GoodsWithoutANameInTheShopKeepTheirOwn) {
  auto& goods = ProductConfig::Instance();
  EXPECT_EQ(goods.GetProductId("gold"), "gold");
  ASSERT_TRUE(goods.Load(R"({"gold": "", "silver": 1001})"));
  EXPECT_TRUE(ProductConfig::hasSeverConfig);
  EXPECT_EQ(goods.GetProductId("gold"), "gold");
  EXPECT_EQ(goods.GetProductId("silver"), "1001");
  ASSERT_TRUE(goods.Load("null"));
  ExpectLogged("得到null");
  EXPECT_EQ(goods.GetProductId("silver"), "silver");
}

TEST_F(ServerFiles, TheFirstGroupThatServesAVersionAndAChannelIsFound) {
  GroupConfig config;
  ASSERT_TRUE(config.Load(R"([
      {"id": 1, "version": "1.5", "channels": [{"id": 7, "urls": []}]},
      {"id": 2, "channels": [{"id": 7, "urls": []}]},
      {"id": 3, "version": "2.0", "channels": [{"id": 8, "urls": []}]},
      {"id": 4, "version": "1.6.0", "channels": [{"id": 7, "urls": ["old"]}, {"id": 7, "urls": ["new"]}]},
      {"id": 5, "version": "2.0", "channels": [{"id": 7, "urls": []}]}])"));
  struct {
    const char* version;
    int channel, want;
  } rows[] = {{"1.5.9", 7, 1}, {"1.6.9", 7, 4}, {"1.7", 7, 5}, {"1.0", 8, 3}, {"2.1", 7, 0}, {"1.0", 9, 0}};
  for (const auto& row : rows) {
    const auto* group = config.FindGroup(row.version, row.channel);
    EXPECT_EQ(group ? group->id : 0, row.want) << row.version << " " << row.channel;
  }
  EXPECT_EQ(config.FindGroup("1.6", 7)->channels.at(7).urls.front(), "new");
  EXPECT_FALSE(config.FindGroup("soon", 8));
  ExpectLogged("\"soon\" is no part of a version");
}

TEST_F(ServerFiles, ServersAcceptAWindowOfVersions) {
  auto& servers = ServerListConfig::Instance();
  const auto load = [&](const char* min, const char* max) {
    return servers.Load(engine::Format(
        R"({{"id": null, "name": null, "version_min": {0}, "version_max": {1}, "patch_url": null, "servers": []}})",
        min, max));
  };
  ASSERT_TRUE(load(R"("1.2.0")", R"("1.4.5")"));
  struct {
    const char* version;
    bool is_in, is_latest, is_newer;
  } rows[] = {{"1.4.5", true, true, false},
              {"1.4.5.9", true, true, false},
              {"1.2.10", true, false, false},
              {"1.4.6", false, true, true},
              {"1.1.9", false, false, false}};
  for (const auto& row : rows) {
    EXPECT_EQ(servers.InVersion(row.version), row.is_in) << row.version;
    EXPECT_EQ(servers.IsLatestVersion(row.version), row.is_latest) << row.version;
    EXPECT_EQ(servers.ClientVersionNewThenServer(row.version), row.is_newer) << row.version;
  }
  EXPECT_EQ(servers.GetPatchServerUrl(), "");
  EXPECT_EQ(servers.GetServerNameByID(1), "Error");
  EXPECT_EQ(static_cast<int>(servers.GetServerState(1)), 0);

  ASSERT_TRUE(load("null", R"("latest")"));
  EXPECT_FALSE(servers.InVersion("1.2.0") || servers.IsLatestVersion("1.2.0"));
  EXPECT_FALSE(servers.ClientVersionNewThenServer("1.2.0"));
  errors.clear();
}

TEST_F(ServerFiles, SwitchesThatAreMissingHaveDefaults) {
  auto& debug = DebugConfig::Instance();
  for (const bool is_loaded : {false, true}) {
    if (is_loaded) debug.Load("{}");
    EXPECT_EQ(debug.GetConfigType(), "");
    EXPECT_TRUE(debug.HasLanguageType());
    EXPECT_EQ(debug.LoginSceneType(), 1);
    EXPECT_EQ(debug.GetPayDebugValue(), "1");
    EXPECT_EQ(debug.GetRZPayOpenLevel(), 2147483647);
    EXPECT_EQ(debug.GetResLoadingShowNextImgTime(), 4);
    EXPECT_FALSE(debug.BattleErrorUploadIP());
    EXPECT_FALSE(debug.GetResLoadingShowBtnState());
    EXPECT_EQ(debug.GetPayCallbackUrl(), "");
  }
}

TEST_F(ServerFiles, SwitchesAreReadAsPeopleWriteThem) {
  auto& debug = DebugConfig::Instance();
  ASSERT_TRUE(debug.Load(R"({"login_scene_type": null, "internalpay": "1", "tolktechpay": 1, "tolk_web_activity": "yes",
                             "pay_debug_flag": 2, "gm_view_flag": true, "pay_debug_flag_value": 0.5, "log_view_flag": [],
                             "Res_loading_show_button_type": 3, "Res_loading_show_button_url_2": "second"})"));
  EXPECT_EQ(debug.LoginSceneType(), 0);
  EXPECT_TRUE(debug.IsOpenInternalPay());
  EXPECT_TRUE(debug.IsThirdPayOpen());
  EXPECT_FALSE(debug.IsWebActivityOpen());
  EXPECT_FALSE(debug.PayDebugFlag());
  EXPECT_EQ(debug.GMViewFlag(), 1);
  EXPECT_EQ(debug.GetPayDebugValue(), "0.5");
  EXPECT_THROW(debug.LogViewFlag(), engine::BadValue);
  EXPECT_EQ(debug.GetResLoadingShowBtnState()->link_1, "");
  EXPECT_EQ(debug.GetResLoadingShowBtnState()->link_2, "second");
}

TEST_F(ServerFiles, AReviewBuildIsRecognisedByItsType) {
  auto& debug = DebugConfig::Instance();
  ASSERT_TRUE(debug.Load(R"({"config_type": "IOS_SP"})"));
  EXPECT_FALSE(pelm::Client::IsReviewBuild);
  ASSERT_TRUE(debug.Load(R"({"config_type": "new_ios_sp_2"})"));
  EXPECT_TRUE(pelm::Client::IsReviewBuild);
  EXPECT_FALSE(debug.Load(R"({"config_type": 5})"));
  ExpectLogged("a text was expected");
  EXPECT_EQ(debug.GetConfigType(), "new_ios_sp_2");
  ASSERT_TRUE(debug.Load("null"));
  ExpectLogged("得到null");
  ExpectLogged("Debug Parse Error:base node is not dictionary");
  EXPECT_EQ(debug.GetConfigType(), "new_ios_sp_2");
}

TEST_F(ServerFiles, TheLastFittingChannelSaysWherePaymentsAreReported) {
  auto& debug = DebugConfig::Instance();
  ASSERT_TRUE(debug.Load(R"({"channels": [{"sdk_id": 0, "channel_id": 520000, "pay_callback_url": "first"},
                                          {"sdk_id": 0, "channel_id": "520000", "pay_callback_url": "last"},
                                          {"channel_id": 520000, "pay_callback_url": "no sdk"},
                                          {"sdk_id": 0, "channel_id": 1, "pay_callback_url": "elsewhere"}]})"));
  EXPECT_EQ(debug.GetPayCallbackUrl(), "last");
  ASSERT_TRUE(debug.Load("{}"));
  EXPECT_EQ(debug.GetPayCallbackUrl(), "last");
  ExpectLogged("ClientConfig.json");
}

TEST_F(ServerFiles, ReviewSwitchesMatchChannelsOrApplications) {
  auto& global = GlobalConfigMgr::instance();
  EXPECT_EQ(global.CheckNeedSwitchReview(10000, "a"), std::pair(false, std::string()));
  const std::string list = R"([
      {"channel_type": 0, "channels": [10000], "switch_name": "main"},
      {"channel_type": 1, "channels": [20005], "packages": ["org.example"], "switch_name": "sub"},
      {"channel_type": 2, "channels": [30000], "packages": [""], "switch_name": "none"}])";
  ASSERT_TRUE(global.Load("{\"sdksetreview\": " + pelm::JsonManager::Serialize(list) + "}"));
  ASSERT_TRUE(global.Load("{\"sdksetreview\": " + list + "}"));
  struct {
    int channel;
    const char *application, *want;
  } rows[] = {{10000, "", "main"}, {19999, "", "main"}, {20005, "", "sub"},        {20006, "", ""},
              {30000, "", ""},     {-1, "", ""},        {-1, "org.example", "sub"}};
  for (const auto& row : rows) {
    EXPECT_EQ(global.CheckNeedSwitchReview(row.channel, row.application).second, row.want) << row.channel;
  }
  EXPECT_FALSE(global.Load(R"({"sdksetreview": 5})"));
  EXPECT_TRUE(global.Load("{}"));
  EXPECT_TRUE(global.CheckNeedSwitchReview(10000, "").first);
  errors.clear();
}

}  // namespace
