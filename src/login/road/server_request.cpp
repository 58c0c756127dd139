/*
 * Runs each login request through one routine: await the connection, subscribe to the answer, ask,
 * and wait for an answer, a drop or the time limit. The callers differ in the Request they fill in
 * and in how they connect. Unreachable covers a failed connection, a drop and a timeout alike,
 * while Refused means that the server said no.
 */
#include "login/road/server_request.h"

#include <optional>

#include "config/client/client.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "login/login_manager.h"
#include "net/net.h"

namespace pelm {

using engine::The;
using Result = engine::RoutineOf<Outcome>;

namespace {
struct Request {
  std::string connecting, asking;  // what the log calls it
  double patience;                 // seconds until the answer has to be there
  // Names the event of LoginManager that brings the answer, so that CarryOut can serve every kind
  // of request.
  AnswerEvent LoginManager::*answered;
  void (*ask)(LoginManager& login);
};
}  // namespace

static void Log(const std::string& what, const char* how_it_goes) { The<engine::Log>().Info(what + how_it_goes); }

static Result CarryOut(Request request, engine::Routine connection) {
  LoginManager& login = *LoginManager::Instance();
  Net& net = Net::Instance();
  Log(request.connecting, "中...");
  co_await connection;
  Log(request.connecting, net.Connected() ? "成功" : "失败");
  if (!net.Connected()) co_return Outcome::Unreachable;

  std::optional<bool> answer;
  bool has_dropped = false;
  // Both subscriptions come before the question, so that an immediate answer or drop isn't missed.
  // They are declared after the variables they write to, and so end before those do.
  const auto answers = (login.*request.answered).Subscribe([&](bool accepted) { answer = accepted; });
  const auto drops = net.OnDisconnectHandler.Subscribe([&] { has_dropped = true; });
  Log(request.asking, "中...");
  request.ask(login);
  // Time spent on connecting doesn't count: with a patience of 10, a question asked at second 50
  // is late after second 60.
  const double end = The<engine::Clock>().RealTime() + request.patience;
  const auto is_late = [&] { return The<engine::Clock>().RealTime() > end; };
  co_await engine::Until([&] { return answer || has_dropped || is_late(); });

  if (answer)
    Log(request.asking, *answer ? "成功" : "失败");
  else if (!has_dropped)
    Log(request.asking, "超时");
  if (has_dropped) Log(request.asking, "断开");  // an answer is of no use without the connection
  if (has_dropped || !answer) co_return Outcome::Unreachable;
  co_return *answer ? Outcome::Accepted : Outcome::Refused;
}

Result ProcessLoginVerify() {
  Request request{"登录服务器连接", "登录服务器验证", 20, &LoginManager::LoginVerifiedHandler,
                  [](LoginManager& login) { login.LoginVerifyReq(); }};
  return CarryOut(std::move(request), Net::Instance().Open(Client::LoginUrls));
}

Result ProcessLoginActivate() {
  Request request{"登录服务器连接", "登录服务器激活", 5, &LoginManager::LoginActivatedHandler,
                  [](LoginManager& login) { login.LoginActivateReq(); }};
  return CarryOut(std::move(request), Net::Instance().Open(Client::LoginUrls));
}

static Result ProcessGameVerify(const std::string& url) {
  Request request{"游戏服务器[" + url + "]连接", "游戏服务器验证", 10, &LoginManager::GameVerifiedHandler,
                  [](LoginManager& login) { login.GameVerifyReq(true); }};
  return CarryOut(std::move(request), Net::Instance().Open(std::vector{url}));
}

Result ProcessGameVerify() {
  // A copy, so that shuffling leaves the order in Client::GameUrls alone.
  std::vector<std::string> urls = Client::GameUrls;
  The<engine::Random>().Shuffle(urls);
  // Stays the result if the list is empty.
  Outcome outcome = Outcome::Unreachable;
  for (const std::string& url : urls) {
    outcome = co_await ProcessGameVerify(url);
    const bool is_full = LoginManager::Instance()->errorcode_verify == LoginManager::VERIFY_ERROR_GAME_OVERLOAD;
    // A full or unreachable server leads to the next one, and any other refusal ends the search.
    // If all fail, the last outcome counts: full, then unreachable, gives Unreachable.
    if (outcome == Outcome::Accepted || (outcome == Outcome::Refused && !is_full)) break;
  }
  co_return outcome;
}

Result ProcessGameReverify() {
  Request request{"游戏服务器重新连接", "游戏服务器重新验证", 5, &LoginManager::GameVerifiedHandler,
                  [](LoginManager& login) { login.GameVerifyReq(false); }};
  // Makes a single attempt; the caller decides whether another follows.
  return Net::Instance().ComeBack(CarryOut(std::move(request), Net::Instance().Connect()));
}

}  // namespace pelm
