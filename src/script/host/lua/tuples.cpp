#include "script/host/lua/tuples.h"

#include "engine/type/type.h"
#include "script/host/lua/runtime.h"
#include "script/host/lua/stack.h"

namespace pelm::lua {

static constexpr struct {
  const char* name;
  std::array<const char*, 4> numbers;
} kKinds[] = {{"Vector2", {"x", "y"}},
              {"Vector3", {"x", "y", "z"}},
              {"Vector4", {"x", "y", "z", "w"}},
              {"Quaternion", {"x", "y", "z", "w"}},
              {"Color", {"r", "g", "b", "a"}},
              {"Rect", {"x", "y", "width", "height"}}};

Tuples::Tuples(lua_State* lua) {
  Runtime::Of(lua).PushHost(lua, "tuples");
  for (size_t i = 0; i < kinds_.size(); ++i) {
    lua_getfield(lua, -1, kKinds[i].name);
    kinds_[i].meta = lua_topointer(lua, -1);
    lua_getfield(lua, -1, "New");
    kinds_[i].make = luaL_ref(lua, LUA_REGISTRYINDEX);
    for (size_t number = 0; number < 4; ++number) {
      lua_pushstring(lua, kKinds[i].numbers[number]);  // nil where there are fewer, and then LUA_REFNIL
      kinds_[i].names[number] = luaL_ref(lua, LUA_REGISTRYINDEX);
    }
    lua_pop(lua, 1);
  }
  lua_pop(lua, 1);
}

void Tuples::Push(lua_State* lua, int kind, std::initializer_list<float> numbers) const {
  lua_rawgeti(lua, LUA_REGISTRYINDEX, kinds_[kind].make);
  for (float number : numbers) lua_pushnumber(lua, number);
  lua_call(lua, static_cast<int>(numbers.size()), 1);
}

std::optional<engine::Value> Tuples::Read(lua_State* lua, int index) const {
  if (!lua_getmetatable(lua, index)) return {};
  const void* meta = lua_topointer(lua, -1);
  lua_pop(lua, 1);
  const auto kind = std::ranges::find(kinds_, meta, &Kind::meta);
  if (kind == kinds_.end()) return {};

  float n[4] = {};
  const StackEnd end(lua);
  lua_pushvalue(lua, index);
  for (int i = 0; i < 4 && kind->names[i] != LUA_REFNIL; ++i) {
    lua_rawgeti(lua, LUA_REGISTRYINDEX, kind->names[i]);
    lua_rawget(lua, -2 - i);
    if (!lua_isnumber(lua, -1)) {
      throw engine::BadValue(std::string("a tuple's ") + kKinds[kind - kinds_.begin()].numbers[i] + " is no number");
    }
    n[i] = static_cast<float>(lua_tonumber(lua, -1));
  }
  switch (kind - kinds_.begin()) {
    case 0:
      return engine::Vector2{n[0], n[1]};
    case 1:
      return engine::Vector3{n[0], n[1], n[2]};
    case 2:
      return engine::Vector4{n[0], n[1], n[2], n[3]};
    case 3:
      return engine::Quaternion{n[3], n[0], n[1], n[2]};
    case 4:
      return engine::Color{n[0], n[1], n[2], n[3]};
    default:
      return engine::Rect{n[0], n[1], n[2], n[3]};
  }
}

}  // namespace pelm::lua
