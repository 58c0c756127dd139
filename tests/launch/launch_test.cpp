#include <gmock/gmock.h>
#include <net/if.h>
#include <sched.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>

#include <filesystem>

#include "assets/pack/package_builder.h"
#include "assets/resource_manager.h"
#include "config/client/app_const.h"
#include "config/client/client.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "config/texts/string_const.h"
#include "engine/data/json.h"
#include "engine/device/device.h"
#include "launch/game_settings.h"
#include "launch/launch_manager.h"
#include "launch/privacy/privacy_res_mgr.h"
#include "login/login_manager.h"
#include "tests/support/commands.h"
#include "tests/support/launch_world.h"
#include "update/http_downloader.h"
#include "update/notice/notice_manager.h"
#include "update/resource_update_module.h"

namespace {

using engine::The;
using pelm::StringConst;
using testing::ElementsAre;
using testing::HasSubstr;

using testing::UnorderedElementsAre;

class Launch : public tests::LaunchWorld {
 protected:
  /// From the login to the logo, and to the login again.
  void StartAgain() {
    pelm::LoginManager::Instance()->JumpToCheckUpdate();
    Run([] { return Find("ui_login_panel") == nullptr; });
    RunToLogin();
  }
  /// A setting of the package.
  void Package(const std::string& name, const std::string& value) {
    const std::string path = sources + "/package/PkgCustomCfg.json";
    engine::Json settings = engine::ParseJson(engine::ReadFile(path).bytes);
    settings[name] = engine::ParseJson(value);
    ASSERT_EQ(engine::WriteFile(path, engine::WriteJson(settings, true)), "");
    pelm::BuildPackage(sources, package);
  }
  static constexpr const char* kOk = "UI_MessageBox_Local/Node_Dialog/Node_Buttons/Button_Ok";
};

TEST_F(Launch, AsksOnlyTheOperatorsWhenNothingIsNew) {
  Start();
  RunToLogin();
  Asked();
  StartAgain();
  EXPECT_THAT(Asked(), ElementsAre("/package.json", "/package_config.json", "/product.json", "/group.json",
                                   "/main/server_list.json", "/main/notice.json", "/main/debug.json"));
}

TEST_F(Launch, DownloadsWhatHasChangedAndPlaysIt) {
  Start();
  RunToLogin();
  EXPECT_EQ(pelm::Client::Version, "1.0.0.1");
  Asked();

  std::string panel = engine::ReadFile(sources + "/bundles/ui_login_panel/ui_login_panel.template.json").bytes;
  panel.replace(panel.find("Come ashore"), 11, "Set sail");
  EXPECT_EQ(Publish({{"ui_login_panel/ui_login_panel.template.json", panel}}), "1.0.1.1");
  StartAgain();
  EXPECT_EQ(TextOf("ui_login_panel/Node_SwitchServer/Button_GameEnter/Label"), "Set sail");
  EXPECT_EQ(pelm::Client::Version, "1.0.1.1");
  const std::string folder = "/main/assets/Android/";
  auto asked = Asked();
  EXPECT_THAT(
      std::vector(asked.begin() + 7, asked.end()),
      UnorderedElementsAre(folder + "lua_config_client.ormun3d", folder + "FileList.json.md5", folder + "FileList.json",
                           folder + "lua_config_client.ormun3d", folder + "ui_login_panel.ormun3d"));
  StartAgain();
  EXPECT_EQ(Asked().size(), 7);
  EXPECT_EQ(TextOf("ui_login_panel/Node_SwitchServer/Button_GameEnter/Label"), "Set sail");
}

TEST_F(Launch, ForgetsItsDownloadsWithANewPackage) {
  const std::string path = "ui_login_panel/ui_login_panel.template.json",
                    old = engine::ReadFile(sources + "/bundles/" + path).bytes;
  std::string panel = old;
  panel.replace(panel.find("Come ashore"), 11, "Set sail");
  Publish({{path, panel}});
  Start();
  RunToLogin();
  EXPECT_EQ(TextOf("ui_login_panel/Node_SwitchServer/Button_GameEnter/Label"), "Set sail");

  ASSERT_EQ(engine::WriteFile(sources + "/bundles/" + path, old), "");
  EXPECT_TRUE(pelm::BuildPackage(sources, package));
  StartAgain();
  EXPECT_EQ(TextOf("ui_login_panel/Node_SwitchServer/Button_GameEnter/Label"), "Come ashore");
}

TEST_F(Launch, AsksThePlayerWhenAFileOfTheOperatorsCannotBeRead) {
  server.AnswerOnce("/group.json", {.body = "[{"});
  for (size_t i = 0; i < std::size(pelm::HttpDownloader::kPauses); ++i) {
    server.AnswerOnce("/main/server_list.json", {.status = 500});
  }
  server.Answer("/main/notice.json", "no notice");
  server.Answer("/main/debug.json", tests::HttpServer::Reply{.status = 404});
  Start();
  for (int i = 0; i < 2; ++i) {
    Run([&] { return !Box().empty(); });
    EXPECT_EQ(Box(), StringConst::GetText(103));
    Press(kOk);
  }
  Run([&] { return !Box().empty(); });  // a switch file that isn't there
  Press(kOk);
  server.Answer("/main/debug.json", "{}");
  RunToLogin();
  while (!errors.empty()) ExpectLogged("");
}

TEST_F(Launch, BeginsAnewWhileAFileOfTheOperatorsIsAskedFor) {
  Start();
  RunToLogin();
  auto& launch = pelm::LaunchManager::Instance();
  auto& routines = The<engine::Routines>();
  const auto notices = routines.Start(launch.DownloadAndLoadNoticeFile()), connection = routines.Start(launch.Connect());
  Run([&] { return notices.IsDone() && connection.IsDone(); });
  EXPECT_TRUE(launch.IsGetGroupOk);
}

TEST_F(Launch, SaysSoIfThePackageLacksAFileOfTheOperators) {
  Package("isReadLocalServerJson", "1");
  Package("ReadLocalServerJsonLimitTime", R"("2999-01-01 00:00:00")");
  std::filesystem::remove(package + "/serverjson.zip");
  Start();
  for (int i = 0; i < 2; ++i) {
    if (i > 0) Press(kOk);
    Run([&] { return !Box().empty(); });
    EXPECT_EQ(Box(), StringConst::GetText(103));
    for (const char* error : {"读取配置package.json失败", "Error:package.json", "Failed to load package config!"})
      ExpectLogged(error);
  }
  EXPECT_TRUE(Asked().empty());
}

TEST_F(Launch, StaysWhereItIsWithoutAGroupOfServers) {
  Say("group.json", R"({"channels": []})");
  Start();
  Run([&] { return !Box().empty(); });
  EXPECT_THAT(Box(), HasSubstr("520001"));
  Press(kOk);
  Seconds(5);
  EXPECT_FALSE(Find("ui_login_panel"));
  EXPECT_FALSE(pelm::LaunchManager::Instance().IsGetGroupOk);
  ExpectLogged("Failed to location group!");
}

TEST_F(Launch, LeadsPlayersWhoseClientIsTooOldToANewOne) {
  Say("main/server_list.json", R"({"version_min": "2.0.0"})");
  server.Answer("/main/notice.json", R"([{"type": 4, "show": 1, "onceoneday": 1}])");
  Start();
  const std::string button = "UI_ServerNotice_Panel/Node_Notice/Button_Goto";
  Run([&] { return Find(button) != nullptr; });
  Press(button);
  EXPECT_THAT(The<engine::Device>().opened, ElementsAre("https://www.example.com/client"));
  Seconds(3);
  EXPECT_FALSE(Find("ui_login_panel"));
  EXPECT_FALSE(Find("UI_ResUpdate_Panel/Node_Bottom")) << "it has nothing to say";
}

TEST_F(Launch, WaitsForServersThatAreClosed) {
  Say("main/notice.json", R"({"type": 1, "btntext": "", "content": "Storm. <a href=https://example.com/>More</a>"})");
  Start();
  const std::string button = "UI_ServerNotice_Panel/Node_Notice/Button_Goto";
  Run([&] { return Find(button) != nullptr; });
  EXPECT_FALSE(Find("GameManager"));
  Press(button);  // still closed
  Run([&] { return Find(button) != nullptr; });

  Say("main/notice.json", R"({"messagebox": 1, "content": "Storm"})");
  Press(button);
  Run([&] { return Box() == "Storm"; });
  Say("main/notice.json", R"({"show": 0})");
  auto& device = The<engine::Device>();
  const auto network = std::exchange(device.network, engine::Device::Network::None);
  Press(kOk);
  Run([&] { return Box() == StringConst::GetText(102); });
  device.network = network;
  Press(kOk);
  RunToLogin();
  EXPECT_EQ(Box(), "") << "the storm is over";
}

/// From then on the client reaches this machine only. Returns false if the test may not do that.
static bool CutOff() {
  if (unshare(CLONE_NEWNET) != 0) return false;
  ifreq loopback{.ifr_ifrn = {"lo"}, .ifr_ifru = {.ifru_flags = IFF_UP}};
  const int any = socket(AF_INET, SOCK_DGRAM, 0);
  const bool is_up = ioctl(any, SIOCSIFFLAGS, &loopback) == 0;
  close(any);
  return is_up;
}

TEST_F(Launch, TellsWhoIsOffline) {
  if (!CutOff()) GTEST_SKIP() << "only root may take a program's network away";
  pelm::PackageCustomCfgMgr::GetInst();  // the package's own settings come first
  pelm::Client::Client_Config().FileServerUrl = "https://game.invalid/";
  Start();
  for (int times : {1, 2}) {
    Run([&] { return !Box().empty(); });
    EXPECT_EQ(Box(), StringConst::GetText(102)) << times;
    Press(kOk);
  }
}

TEST_F(Launch, ShowsThatItConnectsWhereServersAreSlow) {
  server.AnswerOnce("/package.json", {.body = engine::ReadFile(sources + "/server/package.json").bytes, .stall_at = 0});
  Say("main/debug.json", R"({"config_type": "ios_sp"})");
  Start();
  Run([] { return Find("UI_Logo_Panel") != nullptr; });
  Seconds(1.5f);
  EXPECT_TRUE(Find("UI_Logo_Panel"));
  EXPECT_FALSE(Find("UI_ResUpdate_Panel/Node_Bottom"));
  Seconds(2);
  EXPECT_FALSE(Find("UI_Logo_Panel"));
  EXPECT_EQ(TextOf("UI_ResUpdate_Panel/Node_Bottom/Text_LoadingDescribe"), StringConst::GetText(104));

  server.GoOn();  // now it turns out that this is a build for a store's review, which shows the logo only
  Run([] { return Find("UI_Logo_Panel") != nullptr; });
  EXPECT_FALSE(Find("UI_ResUpdate_Panel/Node_Bottom"));
  RunToLogin();
  EXPECT_FALSE(Find("UI_Logo_Panel"));
  while (!errors.empty()) ExpectLogged("Review");  // the sample has no pictures for it
}

TEST_F(Launch, PlaysOnWhereSwitchesAreMistyped) {
  Say("main/debug.json", R"({"Res_loading_show_img_type": "yes", "gm_view_flag": "on"})");
  Start();
  RunToLogin();
  ExpectLogged("Res_loading_show_img_type");
  ExpectLogged("gm_view_flag");
}

TEST_F(Launch, AsksAgainWhereVersionsAreMistyped) {
  Start();
  for (const char* version : {"1.0.O", "1.0", ""}) {
    Say("main/server_list.json", R"({"version_max": ")" + std::string(version) + R"("})");
    if (!Box().empty()) Press(kOk);
    Run([&] { return !Box().empty(); });
    EXPECT_EQ(Box(), StringConst::GetText(103)) << version;
    ExpectLogged("can't be compared");
  }
  Say("main/server_list.json", R"({"version_min": "1.0.O", "version_max": "1.0.0"})");  // which it needn't look at
  Press(kOk);
  RunToLogin();
}

TEST_F(Launch, BeginsAnewWhenTheScriptsOfAnUpdateFail) {
  const std::string path = "lua_64/PreLoad.lua", right = engine::ReadFile(sources + "/bundles/" + path).bytes;
  Publish({{path, right + "\nnobody()"}});
  Start();
  Run([&] { return !Box().empty(); });
  EXPECT_EQ(Box(), StringConst::GetText(108));
  ExpectLogged("nobody");
  ExpectLogged("the game's scripts don't start");
  Publish({{path, right}});
  Press(kOk);
  RunToLogin();
  EXPECT_EQ(pelm::Client::Version, "1.0.2.1");
}

TEST_F(Launch, OffersToBeginAnewWhenTheScriptsLetNobodyOn) {
  const std::string path = "lua_base_64/Game_C.lua", right = engine::ReadFile(sources + "/bundles/" + path).bytes;
  Publish({{path, "Game = { OnInitOK = WrapLuaCoroutine(function() Yield() nobody() end) }"}});
  Start();
  Run([&] { return !Box().empty(); });
  EXPECT_EQ(Box(), StringConst::GetText(108));
  ExpectLogged("nobody");
  Publish({{path, right}});
  Press(kOk);
  RunToLogin();
}

TEST_F(Launch, CanBeginAnewAtAnyMoment) {
  Start();
  for (const int frames : {3, 0, 1, 2}) {
    Run([] { return pelm::ResourceManager::GetInst().ResourceLoadOk; });
    Frames(frames);  // the scripts start, or are about to
    const auto way = The<engine::Routines>().Start(pelm::LaunchManager::Instance().Restart());
    Run([&] { return way.IsDone(); });
  }
  RunToLogin();
}

TEST_F(Launch, ComesBeforeTheNextLogin) {
  Start();
  RunToLogin();
  auto* login = pelm::LoginManager::Instance();
  for (const auto again : {&pelm::LoginManager::AccountLogin, &pelm::LoginManager::Relogin}) {
    login->Logout();
    (login->*again)();  // as a button for another account may do it
    EXPECT_FALSE(login->IsLoggingIn());
    Run([] { return Find("ui_login_panel") == nullptr; });
    RunToLogin();
    login = pelm::LoginManager::Instance();
  }
}

TEST_F(Launch, OffersTheServersOfOneGroupAtATime) {
  std::string servers;
  for (int id = 1; id <= 9; ++id)
    servers += (id == 1 ? R"({"id": )" : R"(, {"id": )") + std::to_string(id) + R"(, "name": "Pier", "state": 1,
      "urls_login": ["127.0.0.1:7000"], "urls_game": ["127.0.0.1:7001"]})";
  Say("main/server_list.json", R"({"servers": [)" + servers + "]}");
  Start();
  RunToLogin();
  Press("UI_ServerNotice2_Panel/Node_Notice/Button_Goto");
  Press("ui_login_panel/Node_SwitchServer/Button_SelectServer");
  const std::string paper = "ui_login_panel/Node_SelectServer/Paper/";
  for (const auto& [group, count] : std::map<std::string, int>{{"1", 8}, {"2", 1}}) {
    Press(paper + "Options/Content/" + group);
    const auto items = Find(paper + "Grid_Servers")->Children();
    EXPECT_EQ(std::ranges::count_if(items, &engine::SceneObject::IsActive), count) << group;
  }
}

TEST_F(Launch, LetsOperatorsInWhileTheServersAreClosed) {
  Say("main/notice.json", R"({"type": 1, "content": "Storm"})");
  ASSERT_EQ(engine::WriteFile(The<engine::Folders>().data + "/pelm.tmp", ""), "");
  Start();
  RunToLogin();
  EXPECT_FALSE(Find("UI_ServerNotice_Panel"));
}

TEST_F(Launch, AsksForConsentOnce) {
  pelm::GameSettings::Save({{"tea", "green"}});
  Package("isShowPrivacyWin", "1");
  Package("needShowPermisson", "1");
  Package("androidPermissions", R"("CAMERA;android.permission.VIBRATE")");
  The<engine::Device>().permissions = {"android.permission.VIBRATE"};
  Start();
  const std::string panel = "UI_PrivacyRes_Panel/";
  Run([&] { return Find(panel + "Node_Dialog") != nullptr; });
  Seconds(1);
  EXPECT_TRUE(The<engine::Device>().asked.empty()) << "one question after the other";
  EXPECT_TRUE(pelm::PrivacyResMgr::CheckShowPrivacy()) << "it still waits for the answer";
  Press(panel + "Node_Dialog/Node_Buttons/Button_Read");
  const std::string text = panel + "Node_Privacy/List/Window/Content/Text", first = TextOf(text);
  Press(panel + "Node_Privacy/Node_Buttons/Button_Next");
  EXPECT_NE(TextOf(text), first);
  Press(panel + "Node_Privacy/Node_Buttons/Button_Next");
  EXPECT_EQ(TextOf(text), first);

  Press(panel + "Node_Privacy/Node_Buttons/Button_Refuse");
  Press("UI_MessageBox_Local/Node_Dialog/Node_Buttons/Button_Cancel");
  Press(panel + "Node_Privacy/Node_Buttons/Button_Agree");
  RunToLogin();
  EXPECT_THAT(The<engine::Device>().asked, ElementsAre("android.permission.CAMERA"));
  EXPECT_EQ(pelm::GameSettings::Load()->value("tea", ""), "green");
  StartAgain();
}

TEST_F(Launch, NoWayLeadsIntoTheGameWithoutConsent) {
  Package("isShowPrivacy", "1");
  Start();
  RunToLogin();
  pelm::NoticeManager::Instance().CloseNoticeUI();
  Frames(2);
  const std::string panel = "ui_login_panel/", ask = panel + "Node_SwitchServer/Node_Privacy/Toggle";
  const auto log_in = [&](const std::string& view) {
    Press(panel + view + "/Button_Name");
    tests::Tell("type Node_Login/Paper/Account Ada");
    tests::Tell("type Node_Login/Paper/Password secret");
    Press(panel + "Node_Login/Paper/Button_Login");
    return pelm::LoginManager::Instance()->IsLoggingIn();
  };
  tests::Tell("account refuse");
  tests::Tell("call ui_login_panel OnClickLoginRetry");
  EXPECT_FALSE(log_in("Node_Account"));
  tests::Tell("call ui_login_panel OnServerLoginButtonClick");
  EXPECT_TRUE(pelm::PrivacyResMgr::ReadGameSettingPrivacyKey()) << "nobody has agreed yet";
  Press(ask);
  EXPECT_TRUE(log_in("Node_SwitchServer"));
  EXPECT_FALSE(pelm::PrivacyResMgr::ReadGameSettingPrivacyKey()) << "it is remembered";
}

TEST_F(Launch, EndsForWhoDoesNotConsent) {
  Package("isShowPrivacyWin", "1");
  Package("privacyConfigName", R"("none.json")");
  Start();
  Run([] { return Find("UI_PrivacyRes_Panel") != nullptr; });
  Press("UI_PrivacyRes_Panel/Node_Privacy/Node_Buttons/Button_Refuse");
  Press(kOk);
  EXPECT_TRUE(The<engine::FrameLoop>().HasQuit());
  ExpectLogged("none.json");
}

TEST_F(Launch, FindsOutWhatTheOperatorsHaveSwitchedOn) {
  Start();
  RunToLogin();
  server.Answer("/main/switch/shop", "");
  server.AnswerOnce("/main/switch/market", {.status = 500});
  server.Answer("/main/switch/market", "");
  auto& launch = pelm::LaunchManager::Instance();
  for (const auto& [name, is_on] : std::map<std::string, bool>{{"shop", true}, {"market", true}, {"casino", false}}) {
    std::optional<bool> answer;
    The<engine::Routines>().Start(launch.CheckFunctionState(name, [&](bool on) { answer = on; }));
    Run([&] { return answer.has_value(); });
    EXPECT_EQ(*answer, is_on) << name;
  }

  server.Answer("/online", "");
  for (const auto& [path, state] : std::map<std::string, int>{{"/online", 1}, {"/offline", 0}}) {
    pelm::Client::CheckOnlineUrl = server.Url(path);
    bool is_done = false;
    The<engine::Routines>().Start(launch.CheckAppState([&] { is_done = true; }));
    Run([&] { return is_done; });
    EXPECT_EQ(pelm::Client::OnlineState == pelm::AppConst::Online, state == 1) << path;
  }
}

TEST_F(Launch, TellsALoginWhetherTheClientIsStillUpToDate) {
  Start();
  RunToLogin();
  auto& launch = pelm::LaunchManager::Instance();
  const auto check = [&] {
    const auto run = The<engine::Routines>().Start(launch.ReCheckResUpdate());
    Run([&] { return run.IsDone(); });
    return launch.IsRecheckOk;
  };
  EXPECT_TRUE(check());
  Publish({{"sand/sand.txt", "new"}});
  EXPECT_FALSE(check());
  pelm::ResourceUpdateModule::GetInst()->ReleaseModule();
  Frames();
  EXPECT_FALSE(check());
}

}  // namespace
