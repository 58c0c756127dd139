/*
 * Carries logins, logouts, payments and news of the role between the game and the account service.
 * The constructor sets the handlers for the service's reports, which leave their results in the
 * static flags and loginSDKCBInfo or call a listener. A login asked for too early waits in
 * login_waits_ until the service has prepared. News of the role first brings role_ up to date, and
 * Submit then sends it together with fresh facts of the player.
 */
#include "sdk/sdk_manager.h"

#include "config/client/client.h"
#include "config/log/debug_log.h"
#include "engine/data/json.h"
#include "engine/type/convert.h"
#include "sdk/account_service.h"
#include "sdk/talking_data_mgr.h"

namespace pelm {

using engine::Json;
using engine::The;

namespace {
constexpr uint32_t kLevel = 5, kVipLevel = 17;  // numbers of player values

/// Calls a listener once: it may set the next one.
void CallOnce(std::function<void()>& listener) {
  // Emptied before the call, since emptying it afterwards would wipe out a listener set during the
  // call.
  if (auto call = std::exchange(listener, nullptr)) call();
}

// Without a provider the facts are all zero or empty.
PlayerFacts Player() { return SDKManager::player ? SDKManager::player() : PlayerFacts(); }
}  // namespace

std::string RoleAttribute::ToText() const {
  return engine::Format("id:{0},name:{1},level:{2},created:{3},risen:{4}", id, nickname, level, roleCT, roleLUT);
}

SDKManager& SDKManager::Instance() { return The<SDKManager>(); }

SDKManager::SDKManager() {
  AccountService::Reports& reports = The<AccountService>().reports;
  reports.initialized = [this](bool succeeded) {
    state_ = succeeded ? State::Ready : State::Unprepared;
    // A waiting login is taken up once; after a plain Init there is none, and the handler ends
    // here.
    if (!std::exchange(login_waits_, false)) return;
    if (succeeded)
      The<AccountService>().Login();
    else
      CallOnce(login_failed_);
  };
  reports.logged_in = [this](std::optional<std::string> login) {
    if (!login) return CallOnce(login_failed_);
    loginSDKCBInfo = std::move(login);
    CallOnce(login_succeeded_);
  };
  reports.logged_out = [this](bool succeeded) {
    loginSDKCBInfo.reset();
    // After LogoutDoNotNeedRep the answer only resets the state, so isLogoutSucc stays false
    // whatever the service said.
    if (logout_needs_no_answer_)
      Initialize();
    else
      isLogoutSucc = succeeded;
  };
  reports.switched = [](std::string login) {
    loginSDKCBInfo = std::move(login);
    isSwitchAcc = hasReceiveRelogin = true;
  };
  reports.paid = [this](bool succeeded, const std::string& result) {
    // Taken out of paid_ before it runs, so an order placed from within the callback keeps its
    // own.
    std::exchange(paid_, nullptr)(succeeded, result);
  };
}

void SDKManager::Init() {
  // Repeated calls ask once. A failed preparation returns the state to Unprepared, so the next
  // call asks again.
  if (state_ != State::Unprepared) return;
  state_ = State::Preparing;
  The<AccountService>().Initialize();
}

void SDKManager::Initialize() {
  // The state of the service and the listener for failed logins are left alone, so a login can
  // follow without preparing anew.
  isLogoutSucc = isSwitchAcc = hasCallSDKLogin = isShouldRelogin = hasReceiveRelogin = false;
  logout_needs_no_answer_ = false;
  loginSDKCBInfo.reset();
  login_succeeded_ = nullptr;
  hasCallInitialize = true;
}

void SDKManager::Login(std::function<void()> succeeded) {
  DebugLog::LogFormat("Login--->");
  hasReceiveRelogin = isShouldRelogin = false;
  // An empty callback leaves an earlier one in place.
  if (succeeded) login_succeeded_ = std::move(succeeded);
  if (state_ == State::Ready) return The<AccountService>().Login();
  // Tells the initialized handler to go on with the login, or to call the failure listener.
  login_waits_ = true;
  // Init returns at once in any other state, so it would not ask again while still Preparing.
  state_ = State::Unprepared;  // a service that was asked and hasn't answered is asked again
  Init();
}

void SDKManager::Logout() {
  // Clearing logout_needs_no_answer_ lets the handler record the outcome in isLogoutSucc.
  isLogoutSucc = logout_needs_no_answer_ = false;
  The<AccountService>().Logout();
}

void SDKManager::LogoutDoNotNeedRep() {
  logout_needs_no_answer_ = true;
  The<AccountService>().Logout();
}

void SDKManager::ExitGame() {
  DebugLog::LogFormat("ExitGame--->");
  The<AccountService>().ShowExit();
}

void SDKManager::OnSDKLoginGame(const std::string& user_id, const std::string& user_name, const std::string& token) {
  // The id and the token are kept for Pay, which adds them to each order.
  user_id_ = user_id;
  user_name_ = user_name;
  user_token_ = token;
  hasCallSDKLogin = hasReceiveRelogin = isShouldRelogin = false;
  loginSDKCBInfo.reset();
}

void SDKManager::Pay(const std::string& order, engine::Callable paid) {
  paid_ = std::move(paid);
  Json request;
  try {
    request = engine::ParseJson(order);
  } catch (const engine::BadJson&) {
    return;
  }
  if (!request.is_object()) return;
  PlayerFacts facts = Player();
  // Fields of the same names in the script's order are overwritten from here on.
  request["userId"] = user_id_;
  request["userToken"] = user_token_;
  request["roleId"] = facts.id;
  request["roleName"] = facts.nickname;
  request["roleLevel"] = facts.level;
  request["vipLevel"] = facts.vip_level;
  request["balance"] = facts.balance;
  request["serverId"] = Client::Zone;
  request["serverName"] = Client::ZoneName;
  The<AccountService>().Pay(request);
}

RoleAttribute& SDKManager::TakeRole() {
  PlayerFacts facts = Player();
  // PlayerFacts has no creation time, so it is carried over from the old role. It has to be a
  // copy, as emplace destroys that role.
  std::string created = role_ ? role_->roleCT : "";
  return role_.emplace(facts.id, facts.nickname, facts.level, created, std::to_string(facts.server_time));
}

void SDKManager::Submit(const std::string& event) {
  // Needs role_ to be set, which each caller sees to first. VIP level, balance and power aren't
  // part of the role and are read anew.
  PlayerFacts facts = Player();
  Json data = {{"roleId", role_->id},           {"roleName", role_->nickname}, {"roleLevel", role_->level},
               {"roleCT", role_->roleCT},       {"roleLUT", role_->roleLUT},   {"vipLevel", facts.vip_level},
               {"balance", facts.balance},      {"power", facts.power},        {"serverId", Client::Zone},
               {"serverName", Client::ZoneName}};
  The<AccountService>().Submit(event, data);
}

void SDKManager::OnRoleCreate(uint64_t id, const std::string& nickname, uint64_t creation_time) {
  // A new role starts at level 1 and has no rise yet.
  role_.emplace(id, nickname, 1, std::to_string(creation_time), "");
  Submit("RoleCreate");
  DebugLog::LogFormat("OnRoleCreate-->{0}", role_->ToText());
}

void SDKManager::OnPlyerLogin(uint64_t creation_time) {
  if (!role_) role_.emplace();
  // Must come before OnRoleLogin if the creation time is to be in its report, as TakeRole only
  // carries it over.
  role_->roleCT = std::to_string(creation_time);
  DebugLog::LogFormat("OnPlyerLogin-->{0}", role_->ToText());
}

void SDKManager::OnRoleLogin() {
  // TakeRole stamps the current server time as a rise, but entering the game isn't one.
  TakeRole().roleLUT.clear();
  Submit("RoleEnterGame");
  DebugLog::LogFormat("OnRoleLogin-->{0}", role_->ToText());
  TalkingDataMgr::SetAccount(std::to_string(role_->id), role_->nickname, Client::ZoneName);
  TalkingDataMgr::SetLevel(role_->level);
}

void SDKManager::OnValueChanged(uint32_t value, int64_t change, int32_t /*source*/) {
  if (change <= 0) return;
  if (value == kLevel) {
    // At level 30, a change of 30 means that the whole level has just arrived and is not reported,
    // while a change of 1 is a real rise.
    if (Player().level <= change) return;  // the role has only just come
    TakeRole();
    Submit("RoleLevelUp");
    TalkingDataMgr::SetLevel(role_->level);
  } else if (value == kVipLevel) {
    DebugLog::LogFormat("OnValueChanged PLAYER_VALUE_VIP_LEVEL,   curVipLevel:{0},value:{1}", Player().vip_level,
                        change);
    TakeRole();
    Submit("RoleVipLevelUp");
  }
}

void SDKManager::OnTutorialComplete() {
  if (role_) Submit("TutorialComplete");
}

void SDKManager::OnPlayerNameChange(const std::string& name) {
  // Before there is a role, Submit would have nothing to read.
  if (!role_) return;
  role_->nickname = name;
  Submit("RoleNameChange");
}

void SDKManager::OnChangeLanguage(const std::string&) {}

}  // namespace pelm
