#pragma once

struct lua_State;

namespace pelm::lua {

/// Lets scripts require what isn't written in Lua: "pb", "lpeg", "bit", "socket.core", "cjson" and "cjson.safe". "pb"
/// is also called "protobuf.c" and "protobuf_c".
void OpenModules(lua_State* lua);

}  // namespace pelm::lua
