#pragma once

#include <memory>
#include <string>

#include "engine/object/object.h"
#include "state/synced_numbers.h"

namespace pelm {

class LuaPlayer;

/// The player's role as the server knows it.
class Player : public engine::Object {
 public:
  static Player& Self();
  Player();
  ~Player() override;

  uint64_t Id = 0;
  uint32_t Role = 0;  // its profession
  std::string NickName, AutoGraph;
  uint64_t GuildId = 0;  // 0 without a guild

  SyncedNumbers values, vars;
  void Init();  // forgets both

  LuaPlayer& GetLua() const { return *lua_; }  // how scripts see it

 private:
  const std::shared_ptr<LuaPlayer> lua_;
};

}  // namespace pelm
