#pragma once

struct lua_State;

namespace pelm::lua {

/// Lets scripts require what isn't written in Lua: "pb", "lpeg", "bit", "socket.core", "protobuf.c", "cjson" and
/// "cjson.safe".
void OpenModules(lua_State* lua);

}  // namespace pelm::lua
