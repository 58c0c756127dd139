#include "state/register.h"

#include "engine/type/type_of.h"
#include "state/lua_guild.h"
#include "state/lua_player.h"

namespace pelm {

void RegisterState() { engine::Type::Register<LuaPlayer, LuaGuild>(); }

}  // namespace pelm
