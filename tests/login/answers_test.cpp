#include <gmock/gmock.h>

#include "engine/base/random.h"
#include "login/login_manager.h"
#include "net/message_manager.h"
#include "net/messages/ids.pb.h"
#include "net/messages/login.pb.h"
#include "state/player.h"
#include "tests/support/script_world.h"

namespace {

using Packet::LoginRep;
using pelm::LoginManager;
using testing::Contains;

class Answers : public tests::ScriptWorld {
 protected:
  Answers() {
    Frames();
    login.LoginVerifiedHandler.Add([this](bool succeeded) { Hear("login", succeeded); });
    login.LoginActivatedHandler.Add([this](bool succeeded) { Hear("activation", succeeded); });
    login.GameVerifiedHandler.Add([this](bool succeeded) { Hear("game", succeeded); });
  }
  void Hear(const std::string& what, bool succeeded) {
    heard += what + (succeeded ? " ok" : " failed") + " " + std::to_string(login.errorcode_verify) + " ";
  }

  /// An answer with just a code.
  void Say(uint16_t id, int code) {
    heard.clear();
    Packet::LoginActivateRep answer;  // all have the code at the same place
    answer.set_errcode(static_cast<Packet::LoginActivateRep::ErrorCode>(code));
    pelm::MessageManager::Instance().Process(id, answer.SerializeAsString());
  }

  LoginManager& login = Make("Login").Add<LoginManager>();
  std::string heard;
};

TEST_F(Answers, ToALoginTellTheManagerFirstAndLeaveTheirCodeAfterwards) {
  const struct {
    uint16_t id;
    int code;
    const char* heard;
    int error;
  } rows[] = {
      {Packet::LOGIN_REP, LoginRep::PASSWORD_ERROR, "login failed 0 ", LoginManager::VERIFY_ERROR_LOGIN_PASSWORD},
      {Packet::LOGIN_REP, LoginRep::NUMLIMIT_ERROR, "login failed 2 ", LoginManager::VERIFY_ERROR_GAME_OVERLOAD},
      {Packet::LOGIN_REP, LoginRep::UNKNOWN_ERROR, "login failed 6 ", LoginManager::VERIFY_ERROR_GAME_OVERLOAD},
      {Packet::LOGIN_REP, 9, "", LoginManager::VERIFY_ERROR_GAME_OVERLOAD},
      {Packet::LOGIN_REP, LoginRep::SUCCESS, "login failed 6 ", LoginManager::VERIFY_ERROR_GAME_OVERLOAD},  // no token
      {Packet::TOKEN_LOGIN_REP, 1, "game failed 6 ", LoginManager::VERIFY_ERROR_GAME_VERIFY},
      {Packet::TOKEN_LOGIN_REP, 3, "game failed 5 ", LoginManager::VERIFY_ERROR_GAME_OVERLOAD},
      {Packet::TOKEN_LOGIN_REP, 7, "", LoginManager::VERIFY_ERROR_GAME_OVERLOAD},
      {Packet::TOKEN_LOGIN_REP, 0, "game ok 6 ", LoginManager::VERIFY_ERROR_GAME_OVERLOAD},
  };
  for (const auto& row : rows) {
    Say(row.id, row.code);
    EXPECT_EQ(heard, row.heard) << row.id << " " << row.code;
    EXPECT_EQ(login.errorcode_verify, row.error) << row.id << " " << row.code;
  }
  Say(Packet::LOGIN_ACTIVATE_REP, Packet::LoginActivateRep::REUSE_ERROR);
  EXPECT_EQ(login.errorcode_activate, LoginManager::ACTIVATE_ERROR_REUSE);
}

TEST_F(Answers, ATicketSaysWhoThePlayerIs) {
  LoginRep answer;
  answer.mutable_token()->set_accid(12);
  answer.mutable_token()->set_accname("ada");
  pelm::MessageManager::Instance().Process(Packet::LOGIN_REP, answer.SerializeAsString());
  EXPECT_EQ(heard, "login ok 0 ");
  EXPECT_EQ(pelm::Player::Self().Accname, "ada");
}

TEST_F(Answers, TheFirstRoleEntersTheGameAndWhoHasNoneIsToldByTheScripts) {
  scripts.DoString("EnterGame = { Enter = function(has_role) entered = has_role end }");
  Packet::ListRoleRep answer;
  pelm::MessageManager::Instance().Process(Packet::LISTROLE_REP, answer.SerializeAsString());
  EXPECT_EQ(Run("return entered").ToText(), "False");
  ExpectLogged("ui_netconnecting_panel");  // there is none here

  answer.add_rolelist()->set_id(5);
  answer.add_rolelist()->set_id(6);
  pelm::MessageManager::Instance().Process(Packet::LISTROLE_REP, answer.SerializeAsString());
  EXPECT_EQ(pelm::Player::Self().Id, 5u);
  EXPECT_THAT(info, Contains("登陆角色5..."));
  Say(Packet::ENTERROLE_REP, 0);
  EXPECT_EQ(Run("return entered").ToText(), "True");
  Run("RoleController.Instance:OnListRoleResponse({7, 8})");
  EXPECT_EQ(pelm::Player::Self().Id, 7u);
}

int Chance(int most) { return engine::The<engine::Random>().Whole(0, most); }

/// Fields as any message could have them, and now and then a wrong byte.
std::string AnyBody(int depth = 0) {
  std::string body;
  for (int fields = Chance(6); fields > 0; --fields) {
    const bool is_long = Chance(2);
    body += static_cast<char>(Chance(7) << 3 | (is_long ? 2 : 0));
    if (!is_long) {
      body += static_cast<char>(Chance(10));
    } else {
      const std::string content = depth < 2 ? AnyBody(depth + 1).substr(0, 127) : "";
      body += static_cast<char>(content.size()) + content;
    }
  }
  if (!body.empty() && Chance(10) == 0) body[Chance(static_cast<int>(body.size()))] = static_cast<char>(Chance(256));
  return body;
}

TEST_F(Answers, OfAnyKindAndInAnyOrderAreSurvived) {
  scripts.DoString("Rpc = { OnCallScript = function(bytes) calls = (calls or 0) + 1 end }");
  for (int i = 0; i < 5000; ++i) {
    pelm::MessageManager::Instance().Process(static_cast<uint16_t>(Chance(2) ? Chance(23) : 101 + Chance(7)),
                                             AnyBody());
    if (i % 10 == 0) Frames();
  }
  EXPECT_GT(Run("return calls").As<int>(), 100);
  errors.clear();  // there are no panels here
}

}  // namespace
