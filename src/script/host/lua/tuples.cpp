/*
 * Makes script tables from small C++ tuples and recognises them again by the address of their
 * metatable. The constructor fetches, for each kind, the functions that Push and Read then call by
 * reference. A kind is a place in kNames, and ReadNumbers relies on the same order.
 */
#include "script/host/lua/tuples.h"

#include "script/host/lua/runtime.h"
#include "script/host/lua/stack.h"

namespace pelm::lua {

using engine::Value;

Tuples::Tuples(lua_State* lua) {
  const StackEnd end(lua);
  Runtime::Of(lua).PushHost(lua, "numbers");
  Runtime::Of(lua).PushHost(lua, "tuples");
  for (int kind = 0; kind < kKinds; ++kind) {
    lua_getfield(lua, -1, kNames[kind]);
    classes_[kind].table = lua_topointer(lua, -1);
    lua_getfield(lua, -1, "New");
    classes_[kind].make = luaL_ref(lua, LUA_REGISTRYINDEX);
    // The class table on top is the key here: its entry in "numbers" takes its place and luaL_ref
    // pops that, so the next turn finds "tuples" on top again.
    lua_rawget(lua, -3);
    classes_[kind].numbers = luaL_ref(lua, LUA_REGISTRYINDEX);
  }
}

void Tuples::Push(lua_State* lua, int kind, std::span<const float> numbers) const {
  lua_rawgeti(lua, LUA_REGISTRYINDEX, classes_[kind].make);
  for (float number : numbers) lua_pushnumber(lua, number);
  lua_call(lua, static_cast<int>(numbers.size()), 1);
}

std::optional<Value> Tuples::Read(lua_State* lua, int index) const {
  if (!lua_getmetatable(lua, index)) return {};
  const void* table = lua_topointer(lua, -1);
  lua_pop(lua, 1);
  const auto found = std::ranges::find(classes_, table, &Class::table);
  if (found == classes_.end()) return {};

  const StackEnd end(lua);
  lua_pushvalue(lua, index);
  lua_rawgeti(lua, LUA_REGISTRYINDEX, found->numbers);
  lua_insert(lua, -2);
  // With the function at 6 and the value at 7, first is 6, where the results begin.
  const int first = lua_gettop(lua) - 1;
  lua_call(lua, 1, LUA_MULTRET);
  return ReadNumbers(lua, first, static_cast<int>(found - classes_.begin()));
}

Value Tuples::ReadNumbers(lua_State* lua, int first, int kind) {
  // Numbers that are missing stay 0.
  float n[4] = {};
  for (int i = 0, last = lua_gettop(lua); first + i <= last; ++i) {
    if (!lua_isnumber(lua, first + i)) throw engine::BadValue(std::string("not all of a ") + kNames[kind] + " are numbers");
    n[i] = static_cast<float>(lua_tonumber(lua, first + i));
  }
  switch (kind) {
    case 0:
      return engine::Vector2{n[0], n[1]};
    case 1:
      return engine::Vector3{n[0], n[1], n[2]};
    case 2:
      return engine::Vector4{n[0], n[1], n[2], n[3]};
    case 3:
      // The last number goes first: 1, 2, 3, 4 become {4, 1, 2, 3}.
      return engine::Quaternion{n[3], n[0], n[1], n[2]};
    case 4:
      return engine::Color{n[0], n[1], n[2], n[3]};
    default:
      return engine::Rect{n[0], n[1], n[2], n[3]};
  }
}

}  // namespace pelm::lua
