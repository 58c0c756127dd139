#pragma once

#include <memory>
#include <string>

#include "config/client/or_none.h"
#include "engine/type/object.h"
#include "state/synced_numbers.h"

namespace pelm {

class LuaPlayer;

/// The values of a player that the client itself reads, by their keys. The others matter to the scripts only.
enum PlayerValueDef : uint32_t {
  PLAYER_VALUE_DIAMOND = 1,
  PLAYER_VALUE_GOLD = 2,
  PLAYER_VALUE_EXP = 3,
  PLAYER_VALUE_LEVEL = 5,
  PLAYER_VALUE_FIGHTPOWER = 6,
  PLAYER_VALUE_VIP_LEVEL = 17,
};

/// The player's role as the server knows it.
class Player : public engine::Object {
 public:
  static Player& Self();
  Player();
  ~Player() override;

  uint64_t Id = 0;
  uint32_t Role = 0;  // its profession
  OrNone<std::string> NickName, AutoGraph;
  uint64_t GuildId = 0;  // 0 without a guild

  uint64_t Accid = 0;  // the account
  std::string Accname;

  PlayerValues& GetValues() { return values_; }
  PlayerVars& GetVars() { return vars_; }
  void Init();  // forgets both

  // ---- What the scripts are told.
  void OnLogin();   // the role is in the game
  void OnLogout();  // the role has left the game
  void Release();
  void OnRemoteScriptCall(const std::string& bytes);  // from the server's scripts

  LuaPlayer& GetLua() const { return *lua_; }  // how scripts see it

 private:
  PlayerValues values_{*this};
  PlayerVars vars_;
  const std::shared_ptr<LuaPlayer> lua_;
};

}  // namespace pelm
