/*
 * Plays the way from the launcher through login, queue and role into the game, and every way back
 * out, against a test server that text orders make refuse, delay, fall silent or drop. The tests
 * press buttons by their paths, then wait for a panel or answer a message box and check its text.
 * To strike at a chosen moment they read the client's own progress lines in info, which pile up
 * until a test clears them. Long waits are skipped by moving the clock. The last test measures
 * what a hundred logins leave in the process.
 */
#include "login/login_manager.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "config/client/client.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "config/servers/server_list_config.h"
#include "engine/base/random.h"
#include "engine/data/json.h"
#include "engine/input/input.h"
#include "engine/ui/graphics/text.h"
#include "net/net.h"
#include "script/boxes/ui_message_box_manager.h"
#include "state/player.h"
#include "tests/support/commands.h"
#include "tests/support/played_client.h"

namespace {

using engine::The;
using pelm::LoginManager;
using pelm::Net;
using testing::HasSubstr;
using tests::Tell;

class Login : public tests::PlayedClient {
 protected:
  // Counts the lines equal to the whole text, gathered since info was last cleared. The expected
  // numbers below therefore include what EnterAs has already caused.
  int Count(const std::string& line) const { return static_cast<int>(std::ranges::count(info, line)); }

  /// On the keyboard, without a touch on the field.
  static void TypeAndEnter(const std::string& text) {
    The<engine::Input>().Type(text);
    Tell("key Enter");
  }
};

TEST_F(Login, ANewPlayerGetsARoleAndFindsItAgain) {
  Choose(2);
  EXPECT_THAT(TextOf("Button_SelectServer/Text_Name"), HasSubstr("Lighthouse"));
  EnterAs("Ada");
  EXPECT_TRUE(LoginManager::Instance()->IsInGame());
  EXPECT_FALSE(Find("ui_login_panel"));
  const auto place_of = [this](const char* line) { return std::ranges::find(info, line); };
  // The wait for an automatic relogin must be announced before the roles are listed, so that a
  // drop during the listing already finds somebody who brings the connection back.
  EXPECT_LT(place_of("等待自动重登开始"), place_of("列举角色列表...")) << "the connection may drop at any moment";

  Press("UI_Evening_Panel/Buttons/Leave");
  EXPECT_THAT(Answer(), HasSubstr("somebody else"));
  ExpectLoginPanel();
  EXPECT_FALSE(Net::Instance().Connected());
  EXPECT_THAT(TextOf("Button_SelectServer/Text_Name"), HasSubstr("Lighthouse"));
  // No name is given this time. Coming straight to the evening panel shows that the role made
  // above was found again.
  Press(kEnter);
  Expect("UI_Evening_Panel/Sign");

  Tell("account switch Grace");  // in the platform's own window
  ExpectLoginPanel();
  EnterAs("Grace");
}

TEST_F(Login, WhoIsRefusedIsToldWhyAndCanTryAgain) {
  const struct {
    const char *order, *hint;
  } refusals[] = {
      {"refuse LOGIN_REP 2", "don't belong together"},     {"refuse LOGIN_REP 5", "The harbour is full"},
      {"refuse TOKEN_LOGIN_REP 3", "The harbour is full"}, {"refuse TOKEN_LOGIN_REP 2", "doesn't know you any more"},
      {"refuse LISTROLE_REP 1", "You couldn't come in"},
  };
  for (const auto& refusal : refusals) {
    server->Tell(refusal.order);
    Press(kEnter);
    EXPECT_THAT(Answer(), HasSubstr(refusal.hint)) << refusal.order;
    // The code is the last character, so "refuse LOGIN_REP 2" becomes "refuse LOGIN_REP 0", which
    // lifts the refusal. Otherwise the next round could meet this one's refusal first. It works
    // for codes of one digit only.
    server->Tell(std::string(refusal.order).substr(0, std::string(refusal.order).size() - 1) + "0");
    Frames(5);  // a refused account is left, which leads back to the launcher
    ExpectLoginPanel();
  }

  server->Tell("refuse CREATEROLE_REP 1");
  Press(kEnter);
  Expect("UI_Captain_Panel");
  Frames(5);
  TypeAndEnter("Ada");
  EXPECT_THAT(Answer(), HasSubstr("Nobody can be called that"));
  server->Tell("refuse CREATEROLE_REP 0");
  // Set before the name is entered, because creating the role now succeeds and the client goes on
  // to enter with it at once.
  server->Tell("refuse ENTERROLE_REP 2");
  Seconds(0.3f);
  // The refused name is still in the field, so this is added to it and the client asks for "Ada
  // the Second".
  TypeAndEnter(" the Second");
  EXPECT_THAT(info, testing::Contains("创建角色Ada the Second..."));
  EXPECT_THAT(Answer(), HasSubstr("You couldn't come in"));
  server->Tell("refuse ENTERROLE_REP 0");
  Frames(5);
  // The role exists by now, although entering with it failed, so no second name is asked for.
  Press(kEnter);
  Expect("UI_Evening_Panel/Sign");
}

TEST_F(Login, AFullGameServerSendsPlayersToTheNext) {
  tests::GameServer next;
  server->Tell("refuse TOKEN_LOGIN_REP 3");
  const auto address = [](int port) { return "127.0.0.1:" + std::to_string(port); };
  // Only the first server's login is listed, so the ticket comes from there. The game addresses
  // name both, and the first of them answers that it is full.
  pelm::Client::LoginUrls = std::vector{address(server->login_port)};
  pelm::Client::GameUrls = std::vector{address(server->game_port), address(next.game_port)};
  LoginManager::Instance()->LoginAs("undefined", "player");
  // This hint proves that the second server was asked: the first one's refusal would have said
  // that the harbour is full.
  EXPECT_THAT(Answer(), HasSubstr("doesn't know you any more"));  // for the next one has a login server of its own
}

TEST_F(Login, ScriptsThatFailOnTheWayInLeaveItOpen) {
  // Keeps the function in a global and then takes it away, so that the client's call into the
  // script raises an error. The later order puts it back, and the same client must get in without
  // a restart.
  Tell("script Enter = EnterGame.Enter EnterGame.Enter = nil");
  Press(kEnter);
  EXPECT_THAT(Answer(), HasSubstr("You couldn't come in"));
  ExpectLogged("attempt to call field 'Enter'");
  Tell("script EnterGame.Enter = Enter");
  EnterAs("Ada");
}

TEST_F(Login, NewAccountsNeedACode) {
  server->Tell("activation on");
  server->Tell("code SPRING");
  Choose(3);
  Press("Node_SwitchServer/Button_Name");
  Press("Node_Login/Paper/Button_Login");
  EXPECT_THAT(Answer(), HasSubstr("a name and a password"));
  Tell("type Node_Login/Paper/Account ada");
  Tell("type Node_Login/Paper/Password secret");
  Press("Node_Login/Paper/Button_Login");
  EXPECT_THAT(Answer(), HasSubstr("closed for now"));
  Press("Node_Login/Paper/Button_Close");
  Choose(1);
  Press("Node_SwitchServer/Button_Name");
  // Name and password are not typed again, so they must have outlived the closing of the panel.
  Press("Node_Login/Paper/Button_Login");

  // Pressed before a code is typed: the refusal must leave the panel open, since the right code is
  // entered into it next.
  Press("ui_activation_panel/Paper/Button_Ok");
  EXPECT_THAT(Answer(), HasSubstr("no such code"));
  Tell("type ui_activation_panel/Paper/Code SPRING");
  Press("ui_activation_panel/Paper/Button_Ok");
  Expect("UI_Captain_Panel");
  EXPECT_FALSE(Find("ui_activation_panel"));
}

TEST_F(Login, AQueueCanBeLeftAndComesToItsEnd) {
  const auto queue = [] { return TextOf("UI_LoginQueue_Panel/Node_Dialog/Text_Content"); };
  server->Tell("queue 3");
  Press(kEnter);
  Expect("UI_LoginQueue_Panel");
  // The space before the number keeps 13 or 23 from passing as 3.
  EXPECT_THAT(queue(), HasSubstr(" 3 ships"));
  Press("UI_LoginQueue_Panel/Node_Dialog/Button_Leave");
  EXPECT_FALSE(Find("UI_LoginQueue_Panel"));
  server->Tell("help");  // by now it has said farewell, too
  Frames(5);

  Press(kEnter);
  Expect("UI_LoginQueue_Panel");
  server->Tell("drop");  // the place is kept
  // After the drop the client has to come back into the queue and see it move on. Waiting for 1
  // rules out that it was let in without having returned to its place.
  Until([&] { return queue().find(" 1 ships") != std::string::npos; });
  Expect("UI_Captain_Panel");
  EXPECT_FALSE(Find("UI_LoginQueue_Panel"));
}

TEST_F(Login, AServerThatGoesAwayStopsNobody) {
  LoginManager& login = *LoginManager::Instance();
  server->Tell("silent on");
  Press(kEnter);
  // A silent server still accepts connections, so the client gets this far and then waits for an
  // answer.
  Until([&] { return Net::Instance().Connected(); });
  Frames(5);
  // Lets the wait for an answer run out without spending 21 real seconds. The server speaks again
  // before the box is answered, because that answer starts the next attempt: TakeRole follows
  // without another press of Enter.
  clock->skipped += std::chrono::seconds(21);
  server->Tell("silent off");
  EXPECT_THAT(Answer(), HasSubstr("can't be reached"));
  TakeRole("Ada");

  server->Tell("drop");
  // The drop has to be noticed first. Asking for a connection at once could still find the old one
  // and prove nothing.
  Until([] { return !Net::Instance().Connected(); });
  Until([] { return Net::Instance().Connected(); });

  // The relogin must be over before the refusal is set, or the refusal could strike this one
  // instead of the one after the next drop.
  Until([&] { return std::ranges::find(info, "重登结束") != info.end(); });
  server->Tell("refuse TOKEN_LOGIN_REP 3");  // others are there meanwhile
  server->Tell("drop");
  EXPECT_THAT(Answer(), HasSubstr("The harbour is full"));
  server->Tell("refuse TOKEN_LOGIN_REP 0");
  Expect("UI_MessageBox_Local");
  // Takes the box away without an answer. The relogin that waits for one must not hang on it, but
  // has to ask again.
  pelm::UI_MessageBox_Manager::GetInst().CloseUI();  // as a change of scenes does
  Frames();
  EXPECT_THAT(Answer(), HasSubstr("can't be reached"));
  server->Tell("run World.OnCall = function(player, bytes) calls = bytes end");
  Tell("script LuaFramework.LuaHelper.GetMe():CallServerScript('back')");
  // Until the call arrives the server's variable is nil, which "or" turns into an empty text.
  // Texts come back in quotes, hence the quotes in the comparison.
  Until([&] { return server->Tell("run return calls or ''") == "\"back\""; });

  server.reset();
  Until([] { return !Net::Instance().Connected(); });
  // Skips 54 seconds in six leaps. The frames between them let an attempt or a pause begin its own
  // count before the next leap ends it.
  for (int i = 0; i < 6; ++i) {
    Frames(5);
    clock->skipped += std::chrono::seconds(9);
  }
  EXPECT_THAT(Answer("Cancel"), HasSubstr("can't be reached"));
  Until([] { return The<engine::Scenes>().IsLoaded("Scenes_Launcher"); });
  EXPECT_FALSE(login.IsInGame());
}

TEST_F(Login, SeveralReloginsAtOnceSendEverythingOnce) {
  EnterAs("Ada");
  server->Tell("run World.OnCall = function(player, bytes) calls = (calls or '') .. bytes end");
  server->Tell("drop");
  Until([] { return !Net::Instance().Connected(); });
  // Made while there is no connection, so the five calls have to be kept and sent after the
  // relogin.
  Tell("script for i = 1, 5 do LuaFramework.LuaHelper.GetMe():CallServerScript(tostring(i)) end");
  for (int i = 0; i < 10; ++i) {
    LoginManager::Instance()->Relogin();
    // The pause grows from 0 to 9 frames, so the relogins begin at different stages of the one
    // before.
    Frames(i);
  }
  // Five digits and two quotes make 7 characters, while an empty answer has 2. The 50 frames
  // afterwards give a repetition time to show, as "1234512345" would.
  Until([&] { return server->Tell("run return calls or ''").size() >= 7; });
  Frames(50);
  EXPECT_EQ(server->Tell("run return calls"), "\"12345\"");
  EXPECT_FALSE(Find("UI_MessageBox_Local"));
}

TEST_F(Login, OneWayEndsTheOtherWithItsQuestion) {
  LoginManager& login = *LoginManager::Instance();
  EnterAs("Ada");
  server->Tell("silent on");
  server->Tell("drop");
  Until([&] { return Count("游戏服务器重新验证中...") == 1; });
  clock->skipped += std::chrono::seconds(6);
  Expect("UI_MessageBox_Local");  // shall we try again?
  server->Tell("silent off");
  // Begun while the box of the first relogin is still open. The new one has to end the old one and
  // take its question along.
  login.Relogin();
  Until([&] { return Count("游戏服务器重新验证成功") == 1; });
  Frames(5);
  EXPECT_FALSE(Find("UI_MessageBox_Local"));

  server->Tell("drop");
  // The third beginning: the first drop, the call of Relogin and this drop make one each.
  Until([&] { return Count("重登开始") == 3; });
  login.AccountLogin();
  login.AccountLogin();
  // EnterAs made the first success. Of the two account logins just begun only one may arrive, so
  // the totals stay at 2.
  Until([&] { return Count("进入游戏成功") == 2; });
  Frames(50);
  EXPECT_EQ(Count("登录结束"), 2);
  EXPECT_FALSE(Find("UI_MessageBox_Local"));
}

TEST_F(Login, WhateverIsBegunAtWhateverMomentTheWayInStaysOpen) {
  LoginManager& login = *LoginManager::Instance();
  EnterAs("Ada");
  const std::function<void()> steps[] = {
      [&] { login.Login(); },
      [&] { login.AccountLogin(); },
      [&] { login.Relogin(); },
      [&] { login.UnLogin(); },
      [&] { login.Activate(); },
      [&] { server->Tell("drop"); },
      [&] { Net::Instance().Disconnect(); },
      [&] { Tell("press UI_MessageBox_Local/Node_Dialog/Node_Buttons/Button_Ok"); },
  };
  for (int i = 0; i < 100; ++i) {
    // The upper end is excluded: with eight steps the index runs from 0 to 7.
    steps[The<engine::Random>().Whole(0, static_cast<int>(std::size(steps)))]();
    Frames(The<engine::Random>().Whole(0, 12));
  }
  // Whatever state the random steps have led to, a logout must bring back a login panel from which
  // one press of Enter is enough.
  login.Logout();
  ExpectLoginPanel();
  Press(kEnter);
  Expect("UI_Evening_Panel/Sign");
  Frames(50);
  EXPECT_FALSE(Find("UI_MessageBox_Local"));
  EXPECT_TRUE(Net::Instance().Connected());
}

TEST_F(Login, AnAccountThatChangesOnTheWayInDoesNotArrive) {
  const auto is_in_launcher = [] { return The<engine::Scenes>().IsLoaded("Scenes_Launcher"); };
  // Answers are held back so that the account changes while the login server is still checking the
  // old one.
  server->Tell("slow 0.2");
  for (const char* change : {"account logout", "account switch Grace"}) {
    // Without this the line from the first round would satisfy the wait in the second, and the
    // account would change too early.
    info.clear();
    Press(kEnter);
    Until([&] { return Count("登录服务器验证中...") == 1; });
    Tell(change);
    Until(is_in_launcher);
    ExpectLoginPanel();
  }
  server->Tell("slow 0");
  EnterAs("Grace");
  EXPECT_EQ(pelm::Player::Self().Accname, "platform/Grace");
}

TEST_F(Login, WhatTheOperatorsHaveChangedHoldsForAClientThatWaitsAtTheLogin) {
  pelm::ServerListConfig& servers = pelm::ServerListConfig::Instance();
  engine::Json list = engine::ParseJson(servers.ConfigStr());
  // Points every server at port 1 of this machine, so that the client can get in only with
  // addresses fetched afresh.
  for (engine::Json& server : list["servers"]) server["urls_login"] = server["urls_game"] = {"127.0.0.1:1"};
  servers.Load(engine::WriteJson(list));  // the addresses were wrong at first
  pelm::Client::Version = "0.9.9";        // and this client was new enough
  Press(kEnter);
  Until([] { return The<engine::Scenes>().IsLoaded("Scenes_Launcher"); });
  ExpectLoginPanel();
  // Spoils the list once more, now with the client already waiting at the panel. EnterAs can
  // succeed only if pressing Enter brings the right list.
  servers.Load(engine::WriteJson(list));
  EnterAs("Ada");
}

TEST_F(Login, TheServerAndALongAbsenceEndTheGame) {
  EnterAs("Ada");
  const struct {
    const char *order, *hint;
  } ends[] = {{"logout 1", "sent you away"}, {"logout 2", "another device"}, {"logout 3", "closed for now"}};
  for (const auto& end : ends) {
    server->Tell(end.order);
    EXPECT_THAT(Answer(), HasSubstr(end.hint));
    Press(kEnter);
    Expect("UI_Evening_Panel/Sign");
    Frames(10);
  }
  Tell("pause");
  // One frame in between lets the client notice the pause before the ten minutes pass.
  Frames();
  clock->skipped += std::chrono::minutes(10);
  Tell("resume");
  ExpectLoginPanel();
  EXPECT_FALSE(Find("UI_MessageBox_Local"));
}

TEST_F(Login, AConnectionMayDropAtAnyMoment) {
  EnterAs("Ada");
  for (const char* moment :
       {"登录服务器连接中...", "登录服务器验证中...", "游戏服务器验证中...", "列举角色列表...", "登陆角色"}) {
    SCOPED_TRACE(moment);
    LoginManager::Instance()->Logout();
    ExpectLoginPanel();
    info.clear();
    server->Tell("slow 0.2");
    Press(kEnter);
    // Compares beginnings, as a line may go on after these words. The slow answers keep the client
    // at this step long enough for the drop to hit it.
    Until([&] { return std::ranges::any_of(info, [&](const auto& line) { return line.starts_with(moment); }); });
    server->Tell("drop");
    server->Tell("slow 0");
    // Both outcomes are right: the client recovers by itself, or it asks and gets in once it is
    // answered.
    Until([] { return Find("UI_Evening_Panel/Sign") || Find("UI_MessageBox_Local"); });
    if (!Find("UI_Evening_Panel/Sign")) Answer();  // shall we try again?
    Expect("UI_Evening_Panel/Sign");
  }
}

// ---- What is left behind

extern "C" size_t __sanitizer_get_current_allocated_bytes();

// What the process holds at the moment of construction. Two of them compare only if taken in the
// same state, here at the login panel after tidy_up.
struct Belongings {
  size_t components = 0, bytes = 0;
  long files = 0, threads = 0;

  // The bytes are read before the body runs, so the counting below does not add its own memory.
  // The function comes from the sanitizer runtime, which the test has to be linked with.
  Belongings() : bytes(__sanitizer_get_current_allocated_bytes()) {
    const auto count = [](const char* folder) {
      return std::distance(std::filesystem::directory_iterator(folder), {});
    };
    // The open folder is a file itself and is counted too. That happens in both measurements, so
    // the comparison still holds.
    files = count("/proc/self/fd");
    threads = count("/proc/self/task");
    for (const auto* root : The<engine::Scenes>().Roots()) components += root->AllBelow<engine::Component>(true).size();
  }
};

TEST_F(Login, AHundredLoginsLeaveNothingBehind) {
  EnterAs("Ada");
  std::optional<Belongings> first;
  const auto tidy_up = [this] {
    Expect("ui_login_panel/Node_Top/Node_Logo/Logo");  // it comes after the panel
    Frames(20);
    // The gathered lines take memory as well and would look like a leak.
    info = warnings = {};
  };
  for (int i = 0; i < 100; ++i) {
    if (i % 10 == 0) {  // out of the game, and back to the launcher
      LoginManager::Instance()->Logout();
      ExpectLoginPanel();
      tidy_up();
      // Taken only after two rounds of ten, when what is loaded once and kept is already there.
      if (i == 20) first.emplace();
      server->Tell("queue 99");
    }
    LoginManager::Instance()->LoginAs("undefined", "player");
    Expect("UI_LoginQueue_Panel");
    // Nine of ten logins are given up in the queue, and the tenth goes on into the game. A hundred
    // rounds thus make 90 broken visits and 10 whole ones.
    if (i % 10 < 9) {
      LoginManager::Instance()->UnLogin();
    } else {
      server->Tell("queue 0");
      Expect("UI_Evening_Panel/Sign");
    }
    Frames(5);
  }
  LoginManager::Instance()->Logout();
  ExpectLoginPanel();
  tidy_up();
  const Belongings last;
  EXPECT_EQ(last.components, first->components);
  EXPECT_EQ(last.files, first->files);
  EXPECT_EQ(last.threads, first->threads);
  // Counts of things must match exactly, but memory gets some leeway. Between the measurements lie
  // 80 logins, so a leak of 1,250 bytes in each would already fail.
  EXPECT_LT(last.bytes, first->bytes + 100'000);
}

}  // namespace
