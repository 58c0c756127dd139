#include "login/road/login_road.h"

#include "config/log/log_info.h"
#include "launch/launch_manager.h"
#include "login/login_manager.h"
#include "login/road/login_boxes.h"
#include "login/road/process_game_enter.h"
#include "login/road/server_request.h"
#include "login/road/stage.h"
#include "net/net.h"
#include "update/resource_update_module.h"

namespace pelm {

using engine::Routine;

LoginRoad::LoginRoad(LoginManager& login) : login_(login) {}
LoginRoad::~LoginRoad() = default;

engine::RoutineOf<bool> LoginRoad::IsUpToDate() {
  if (!check_.IsDone()) co_return false;
  LaunchManager& launch = LaunchManager::Instance();
  {
    const WaitForServers waiting;
    check_ = login_.StartRoutine(launch.ReCheckResUpdate());
    co_await check_;
  }
  if (launch.IsRecheckOk) co_return true;
  if (auto* update = ResourceUpdateModule::GetInst()) update->ReleaseModule();
  login_.Logout();
  co_return false;
}

// ---- Into the game

/// First the login server, which gives the ticket, and then the game server.
static engine::RoutineOf<Outcome> Verify() {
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

Routine LoginRoad::Login() {
  keeper_.Stop();  // what an earlier login has left
  game_enter_.reset();
  const WaitForServers waiting;
  const Outcome outcome = co_await Verify();
  if (outcome == Outcome::Refused) login_.StartRoutine(ShowVerifyErrorBox(login_.errorcode_verify));
  if (outcome == Outcome::Unreachable) login_.StartRoutine(ShowLoginFailedBox());
  if (outcome != Outcome::Accepted) co_return;

  Net::Instance().StartHeartBeat();
  if (login_.LoginSuccessHandler) {
    login_.LoginSuccessHandler();
    co_await engine::NextFrame();  // it may have ended all this
  }
  KeepConnection();
  GameEnter().Start(login_);
}

Routine LoginRoad::Activate() {
  const WaitForServers waiting;
  {
    const Stage stage("登录激活开始", "登录激活结束");
    const Outcome outcome = co_await ProcessLoginActivate();
    if (outcome == Outcome::Refused) login_.StartRoutine(ShowActivateErrorBox(login_.errorcode_activate));
    if (outcome == Outcome::Unreachable) login_.StartRoutine(ShowLoginFailedBox());
    if (outcome != Outcome::Accepted) {
      LogInfo("登录激活失败");
      co_return;
    }
    Net::Instance().Close();
  }
  co_await Login();
}

ProcessGameEnter& LoginRoad::GameEnter() {
  if (!game_enter_) game_enter_ = std::make_unique<ProcessGameEnter>();
  return *game_enter_;
}

// ---- And back, when the connection drops

void LoginRoad::KeepConnection() {
  keeper_.Stop();
  keeper_ = login_.StartRoutine(ReloginAfterDrop());
}

Routine LoginRoad::ReloginAfterDrop() {
  {
    const Stage stage("等待自动重登开始", "等待自动重登结束");
    bool has_dropped = !Net::Instance().Connected();
    const auto drops = Net::Instance().OnDisconnectHandler.Subscribe([&] { has_dropped = true; });
    if (!has_dropped) co_await engine::Until([&] { return has_dropped; });
  }
  login_.Relogin();
}

Routine LoginRoad::Relogin() {
  {
    const Stage stage("重登开始", "重登结束");
    const WaitForServers waiting;
    const Outcome outcome = co_await ProcessGameReverify();
    if (outcome == Outcome::Refused) login_.StartRoutine(ShowReloginRefusedBox(login_.errorcode_verify));
    if (outcome == Outcome::Unreachable) login_.StartRoutine(ShowReloginFailedBox());
    if (outcome != Outcome::Accepted) {
      LogInfo("游戏重新验证失败");
      co_return;
    }
  }
  Net::Instance().StartHeartBeat();
  KeepConnection();
}

void LoginRoad::End() {
  login_.StopRoutines();
  game_enter_.reset();
}

}  // namespace pelm
