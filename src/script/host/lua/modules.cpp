/*
 * Opens the native modules and files them where require looks first, so scripts get them without a
 * search for files.
 */
#include "script/host/lua/modules.h"

#include <initializer_list>
#include <lua.hpp>

#include "script/host/lua/protobuf.h"

extern "C" {
int luaopen_lpeg(lua_State* lua);
int luaopen_socket_core(lua_State* lua);
int luaopen_cjson(lua_State* lua);
int luaopen_cjson_safe(lua_State* lua);
}

namespace pelm::lua {

void OpenModules(lua_State* lua) {
  constexpr luaL_Reg modules[] = {{"pb", OpenProtobuf},        {"lpeg", luaopen_lpeg},
                                  {"bit", luaopen_bit},        {"socket.core", luaopen_socket_core},
                                  {"cjson", luaopen_cjson},    {"cjson.safe", luaopen_cjson_safe}};
  // The registry's _LOADED is the table that scripts know as package.loaded.
  lua_getfield(lua, LUA_REGISTRYINDEX, "_LOADED");
  for (const auto& [name, open] : modules) {
    lua_pushcfunction(lua, open);
    lua_pushstring(lua, name);
    lua_call(lua, 1, 1);
    lua_setfield(lua, -2, name);
  }
  for (const char* other_name : {"protobuf.c", "protobuf_c"}) {
    // The same table and not a second opening, so descriptors loaded under one name are known
    // under the others.
    lua_getfield(lua, -1, "pb");
    lua_setfield(lua, -2, other_name);
  }
  lua_pop(lua, 1);
}

}  // namespace pelm::lua
