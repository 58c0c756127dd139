/*
 * Holds the one shared guild and creates its script view along with it. Init resets its numbers,
 * and Release hands that view to the scripts' OnRelease.
 */
#include "state/guild.h"

#include "engine/base/service.h"
#include "script/host/call_method.h"
#include "state/lua_guild.h"

namespace pelm {

Guild& Guild::Self() { return engine::The<Guild>(); }

Guild::Guild() : lua_(std::make_shared<LuaGuild>(*this)) {}

Guild::~Guild() = default;

void Guild::Init() {
  values_.Init();
  vars_.Init();
}

void Guild::Release() { CallMethod("Guild", "OnRelease", {&GetLua()}); }

}  // namespace pelm
