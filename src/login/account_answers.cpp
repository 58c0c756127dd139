/*
 * Turns what the servers say about the account into calls on the LoginManager.
 * HandleAccountAnswers ties each message id to its handler, and a handler leaves the manager alone
 * if there is none yet. Success is passed on directly; a refusal is looked up in a table for its
 * log text, reported as false, and then stored as an error code that scripts can read. The login
 * answer also fills the Player, and an accepted token adds the server to the LoginRecord.
 */
#include <map>

#include "config/client/client.h"
#include "config/log/log_info.h"
#include "login/account/login_record.h"
#include "login/answers.h"
#include "login/login_manager.h"
#include "net/message_manager.h"
#include "net/messages/ids.pb.h"
#include "net/messages/login.pb.h"
#include "sdk/sdk_manager.h"
#include "state/player.h"

namespace pelm {

using Packet::LoginActivateRep;
using Packet::LoginRep;
using Packet::LogoutNtf;
using Packet::TokenLoginRep;

namespace {
/// What a refusal is for the log, and for the LoginManager.
template <class Error>
struct Refusal {
  const char* text;
  Error error;
};
}  // namespace

// Success takes both the SUCCESS code and a token. SUCCESS without a token isn't in the table, so
// it is logged as an unknown error and reported as a failure, and errorcode_verify keeps its
// value.
static void PacketHandlerLoginRep(const LoginRep& answer) {
  using Manager = LoginManager;
  // NUMLIMIT_ERROR becomes VERIFY_ERROR_GAME_OVERLOAD, the same code that LOAD_ERROR gets in
  // PacketHandlerTokenLoginRep, so scripts can treat both kinds of overload alike.
  static const std::map<int, Refusal<Manager::ErrorCodeVerify>> refusals = {
      {LoginRep::PARAM_ERROR, {"登陆失败，参数错误", Manager::VERIFY_ERROR_LOGIN_PARAM}},
      {LoginRep::PASSWORD_ERROR, {"登陆失败，密码错误", Manager::VERIFY_ERROR_LOGIN_PASSWORD}},
      {LoginRep::ACTIVATE_ERROR, {"登陆失败，等待激活", Manager::VERIFY_ERROR_LOGIN_ACTIVATE}},
      {LoginRep::FIRSTCREATE_ERROR, {"登陆失败，账号首创", Manager::VERIFY_ERROR_LOGIN_FIRSTCREATE}},
      {LoginRep::NUMLIMIT_ERROR, {"登陆失败，数量限制", Manager::VERIFY_ERROR_GAME_OVERLOAD}},
  };
  LoginManager* login = LoginManager::Instance();
  if (!login) return;
  if (answer.errcode() == LoginRep::SUCCESS && answer.has_token()) {
    const Packet::Token& token = answer.token();
    // Filled in before OnLoginVerifyRep raises its event, so that listeners already find the new
    // account in the Player.
    Player::Self().Accid = token.accid();
    Player::Self().Accname = token.accname();
    LogInfo("登陆成功，accid = {0}, expiretime = {1}", token.accid(), token.expirytime());
    // The manager copies the token, so the pointer into the answer has to hold only during this
    // call.
    login->OnLoginVerifyRep(true, &token);
    return SDKManager::Instance().OnSDKLoginGame(answer.userid(), answer.username(), answer.usertoken());
  }
  const auto refusal = refusals.find(answer.errcode());
  LogInfo(refusal == refusals.end() ? "登陆失败，未知错误" : refusal->second.text);
  // The null also drops the token of an earlier login. With PASSWORD_ERROR, listeners hear false
  // here, and the next line sets VERIFY_ERROR_LOGIN_PASSWORD.
  login->OnLoginVerifyRep(false, nullptr);
  if (refusal != refusals.end()) login->errorcode_verify = refusal->second.error;
}

static void PacketHandlerLoginActivateRep(const LoginActivateRep& answer) {
  using Manager = LoginManager;
  static const std::map<int, Refusal<Manager::ErrorCodeActivate>> refusals = {
      {LoginActivateRep::PARAM_ERROR, {"激活失败，参数错误", Manager::ACTIVATE_ERROR_PARAM}},
      {LoginActivateRep::REUSE_ERROR, {"激活失败，激活码已被使用", Manager::ACTIVATE_ERROR_REUSE}},
      {LoginActivateRep::NOCODE_ERROR, {"激活失败，激活码不存在", Manager::ACTIVATE_ERROR_NOCODE}},
      {LoginActivateRep::UNKNOWN_ERROR, {"激活失败，未知错误", Manager::ACTIVATE_ERROR_UNKNOWN}},
  };
  LoginManager* login = LoginManager::Instance();
  if (!login) return;
  if (answer.errcode() == LoginActivateRep::SUCCESS) {
    LogInfo("激活成功");
    return login->OnLoginActivateRep(true);
  }
  // Unlike the find for the login answer, at throws std::out_of_range for a code that the table
  // lacks, so a new refusal code needs an entry above.
  const auto& refusal = refusals.at(answer.errcode());
  LogInfo(refusal.text);
  login->OnLoginActivateRep(false);
  login->errorcode_activate = refusal.error;
}

static void PacketHandlerTokenLoginRep(const TokenLoginRep& answer) {
  static const std::map<int, const char*> refusals = {
      {TokenLoginRep::PARAM_ERROR, "登陆失败，参数错误"},
      {TokenLoginRep::VERIFY_ERROR, "登陆失败，验证错误"},
      {TokenLoginRep::LOAD_ERROR, "登陆失败，超过负载"},
      {TokenLoginRep::UNKNOWN_ERROR, "登陆失败，未知错误"},
  };
  LoginManager* login = LoginManager::Instance();
  if (!login) return;
  if (answer.errcode() == TokenLoginRep::SUCCESS) {
    login->OnGameVerifyRep(true);
    // Comes only after the game server has accepted the token, so a refused login leaves no entry.
    return LoginRecord::Add({Client::Zone, 1});
  }
  LogInfo(refusals.at(answer.errcode()));
  login->OnGameVerifyRep(false);
  // Overload has a code of its own; the other three refusals share VERIFY_ERROR_GAME_VERIFY, and
  // only the log tells them apart.
  login->errorcode_verify = answer.errcode() == TokenLoginRep::LOAD_ERROR ? LoginManager::VERIFY_ERROR_GAME_OVERLOAD
                                                                          : LoginManager::VERIFY_ERROR_GAME_VERIFY;
}

static void PacketHandlerQueueInfoSync(const Packet::QueueInfoSync& queue) {
  if (LoginManager* login = LoginManager::Instance()) login->QueueToEnterGame(queue.waitnum());
}

// The arrival of the notice is all that counts; its content isn't read.
static void PacketHandlerGameReadyNtf(const Packet::GameReadyNtf*) {
  if (LoginManager* login = LoginManager::Instance()) login->ReadyToEnterGame();
}

static void PacketHandlerLogoutNtf(const LogoutNtf& notice) {
  static const std::map<int, const char*> reasons = {
      {LogoutNtf::LOGOUT_ACTIVE, "退出游戏成功"},
      {LogoutNtf::LOGOUT_KICKOUT, "您已被踢出游戏，请重新登陆"},
      {LogoutNtf::LOGOUT_REPLACE, "该账号已在其它地方登陆，请重新登陆"},
      {LogoutNtf::LOGOUT_CLOSE, "服务器关闭"},
      {LogoutNtf::LOGOUT_UNKNOWN, "退出游戏，未知原因"},
  };
  // Logged before the manager is looked up, so the reason gets into the log even when there is no
  // manager.
  LogInfo(reasons.at(notice.reason()));
  if (LoginManager* login = LoginManager::Instance()) login->OnLogout(notice.reason());
}

void HandleAccountAnswers() {
  MessageManager& messages = MessageManager::Instance();
  messages.Handle(Packet::LOGIN_REP, PacketHandlerLoginRep);
  messages.Handle(Packet::LOGIN_ACTIVATE_REP, PacketHandlerLoginActivateRep);
  messages.Handle(Packet::TOKEN_LOGIN_REP, PacketHandlerTokenLoginRep);
  messages.Handle(Packet::QUEUEINFO_SYNC, PacketHandlerQueueInfoSync);
  messages.Handle(Packet::GAMEREADY_NTF, PacketHandlerGameReadyNtf);
  messages.Handle(Packet::LOGOUT_NTF, PacketHandlerLogoutNtf);
}

}  // namespace pelm
