#pragma once

#include <memory>
#include <string>

#include "config/client/or_none.h"
#include "engine/type/object.h"
#include "state/synced_numbers.h"

namespace pelm {

class LuaGuild;

/// The player's guild as the server knows it.
class Guild : public engine::Object {
 public:
  static Guild& Self();
  Guild();
  ~Guild() override;

  uint64_t id = 0;
  OrNone<std::string> name, declaration;
  int level = 0, flag = 0;  // the server doesn't tell these yet
  int joinlimit = 0;        // the level that a new member needs
  int needapprove = 0;      // whether the guild decides who may join

  GuildValues& GetValues() { return values_; }
  GuildVars& GetVars() { return vars_; }
  void Init();     // forgets both
  void Release();  // tells the scripts

  LuaGuild& GetLua() const { return *lua_; }  // how scripts see it

 private:
  GuildValues values_{*this};
  GuildVars vars_;
  const std::shared_ptr<LuaGuild> lua_;
};

}  // namespace pelm
