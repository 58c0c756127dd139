#include "state/player.h"

#include "engine/base/service.h"
#include "state/lua_player.h"

namespace pelm {

Player& Player::Self() { return engine::The<Player>(); }

Player::Player() : lua_(std::make_shared<LuaPlayer>(*this)) {}

Player::~Player() = default;

void Player::Init() {
  values.Clear();
  vars.Clear();
}

}  // namespace pelm
