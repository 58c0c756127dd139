#include "login/road/login_road.h"

#include <optional>

#include "config/client/client.h"
#include "config/log/log_info.h"
#include "config/servers/server_list_config.h"
#include "launch/launch_manager.h"
#include "login/login_manager.h"
#include "login/road/login_boxes.h"
#include "login/road/process_game_enter.h"
#include "login/road/server_request.h"
#include "login/road/stage.h"
#include "update/resource_update_module.h"

namespace pelm {

using engine::Routine;
using engine::RoutineOf;

LoginRoad::LoginRoad(LoginManager& login) : login_(login) {}
LoginRoad::~LoginRoad() = default;

void LoginRoad::Login() {
  End();
  SetOff(LoginRoutine());
}

void LoginRoad::Activate() {
  End();
  SetOff(ActivateRoutine());
}

void LoginRoad::Relogin() { SetOff(ReloginRoutine()); }  // a place in the server's queue is kept

void LoginRoad::Leave(Routine farewell) {
  End();
  SetOff(std::move(farewell));
}

void LoginRoad::End() {
  way_.Stop();
  game_enter_.reset();
}

/// With the next frame, so that a way can lead into another one at any moment.
static Routine Begin(Routine way) {
  co_await engine::NextFrame();
  co_await way;
}

void LoginRoad::SetOff(Routine way) {
  way_.Stop();
  if (login_.IsLeaving()) return LogInfo("No login before the launcher is reached");
  way_ = login_.StartRoutine(Begin(std::move(way)));
}

// ---- Is the client up to date?

void LoginRoad::Recheck(std::function<void()> then) {
  if (!check_.IsDone()) return;
  SetOff(RecheckRoutine(std::move(then)));
  check_ = way_;
}

/// The operators may have corrected the addresses of the player's server. Others that scripts have set stay.
static void FollowServerList(const ServerListConfig::Server* former) {
  const auto* server = ServerListConfig::Instance().GetServerConfig(Client::Zone);
  if (!former || !server) return;
  if (Client::LoginUrls == former->urls_login) Client::LoginUrls = server->urls_login;
  if (Client::GameUrls == former->urls_game) Client::GameUrls = server->urls_game;
}

Routine LoginRoad::RecheckRoutine(std::function<void()> then) {
  LaunchManager& launch = LaunchManager::Instance();
  const ServerListConfig& servers = ServerListConfig::Instance();
  {
    const WaitForServers waiting;
    const auto* server = servers.GetServerConfig(Client::Zone);
    co_await launch.ReCheckResUpdate();
    FollowServerList(server);
  }
  check_ = {};  // what follows may be another check
  if (launch.IsRecheckOk && !servers.IsTooOld(Client::Version)) co_return then();
  if (auto* update = ResourceUpdateModule::GetInst()) update->ReleaseModule();
  login_.Logout();
}

// ---- Into the game

/// The stretch in which the client comes back by itself if the connection drops.
struct Watch : Stage {
  Watch() : Stage("等待自动重登开始", "等待自动重登结束") {}
};
static bool HasDropped() { return !Net::Instance().Connected(); }

Routine LoginRoad::LoginRoutine() {
  std::optional<WaitForServers> waiting(std::in_place);
  const Outcome outcome = co_await EnterServer();
  if (outcome != Outcome::Accepted) {
    waiting.reset();
    if (outcome == Outcome::Refused) co_await ShowVerifyErrorBox(login_.errorcode_verify);
    if (outcome == Outcome::Unreachable) co_await ShowLoginFailedBox();
    co_return;
  }
  {
    const Watch watch;
    GameEnter().Start(login_);
    waiting.reset();  // that asks the player to wait, too, and so the panel stays
    co_await engine::Until(HasDropped);
  }
  co_await ReloginRoutine();
}

Routine LoginRoad::ActivateRoutine() {
  Outcome outcome;
  {
    const WaitForServers waiting;
    const Stage stage("登录激活开始", "登录激活结束");
    outcome = co_await ProcessLoginActivate();
    if (outcome != Outcome::Accepted) LogInfo("登录激活失败");
  }
  if (outcome == Outcome::Refused) co_await ShowActivateErrorBox(login_.errorcode_activate);
  if (outcome == Outcome::Unreachable) co_await ShowLoginFailedBox();
  if (outcome != Outcome::Accepted) co_return;
  Net::Instance().Close();
  co_await LoginRoutine();
}

/// First the login server, which gives the ticket, and then the game server.
static RoutineOf<Outcome> Verify() {
  const Stage stage("登录开始", "登录结束");
  Outcome outcome = co_await ProcessLoginVerify();
  if (outcome != Outcome::Accepted) {
    LogInfo("登录验证失败");
    co_return outcome;
  }
  Net::Instance().Close();
  outcome = co_await ProcessGameVerify();
  if (outcome != Outcome::Accepted) LogInfo("游戏验证失败");
  co_return outcome;
}

RoutineOf<Outcome> LoginRoad::EnterServer() {
  const Outcome outcome = co_await Verify();
  if (outcome != Outcome::Accepted) co_return outcome;
  Net::Instance().StartHeartBeat();
  if (login_.LoginSuccessHandler) {
    login_.LoginSuccessHandler();
    co_await engine::NextFrame();  // that function may have begun another way, which ends this one
  }
  co_return outcome;
}

ProcessGameEnter& LoginRoad::GameEnter() {
  if (!game_enter_) game_enter_ = std::make_unique<ProcessGameEnter>();
  return *game_enter_;
}

// ---- And back, whenever the connection drops

static RoutineOf<Outcome> ComeBack() {
  const Stage stage("重登开始", "重登结束");
  const WaitForServers waiting;
  const Outcome outcome = co_await ProcessGameReverify();
  if (outcome != Outcome::Accepted) LogInfo("游戏重新验证失败");
  co_return outcome;
}

Routine LoginRoad::ReloginRoutine() {
  for (;;) {
    const Outcome outcome = co_await ComeBack();
    if (outcome == Outcome::Accepted) {
      Net::Instance().StartHeartBeat();
      const Watch watch;
      co_await engine::Until(HasDropped);
    } else {
      const bool tries_again = co_await AskToComeBack(outcome);
      if (!tries_again) co_return login_.JumpToCheckUpdate();
    }
  }
}

}  // namespace pelm
