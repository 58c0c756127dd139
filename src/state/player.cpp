/*
 * Passes the player's login, logout, release and remote script calls on to named script methods.
 * Those about the player itself hand over its script object, the remote call only its bytes.
 */
#include "state/player.h"

#include "engine/base/service.h"
#include "engine/data/format.h"
#include "engine/data/json.h"
#include "script/host/call_method.h"
#include "sdk/outside_service.h"
#include "state/lua_player.h"

namespace pelm {

Player& Player::Self() { return engine::The<Player>(); }

// The pointer is const and filled here, so GetLua() needs no null check.
Player::Player() : lua_(std::make_shared<LuaPlayer>(*this)) {}

Player::~Player() = default;

void Player::Init() {
  values_.Init();
  vars_.Init();
}

void Player::OnLogin() {
  CallMethod("Player", "OnLogin", {&GetLua()});
  // Reads Id and NickName, so they must be stored before this runs.
  engine::The<CrashReports>().Send("SetUserIdentifier", engine::Format("id:{0} name:{1}", Id, NickName));
}

void Player::OnLogout() { CallMethod("Player", "OnLogout", {&GetLua()}); }
void Player::Release() { CallMethod("Player", "OnRelease", {&GetLua()}); }
void Player::OnRemoteScriptCall(const std::string& bytes) { CallMethod("Rpc", "OnCallScript", {bytes}); }

}  // namespace pelm
