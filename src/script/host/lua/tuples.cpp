#include "script/host/lua/tuples.h"

#include "engine/type/type.h"
#include "script/host/lua/runtime.h"

namespace pelm::lua {

static constexpr const char* kNames[] = {"Vector2", "Vector3", "Vector4", "Quaternion", "Color", "Rect"};

Tuples::Tuples(lua_State* lua) {
  Runtime::Of(lua).PushHost(lua, "tuples");
  for (size_t i = 0; i < kinds_.size(); ++i) {
    lua_getfield(lua, -1, kNames[i]);
    kinds_[i].meta = lua_topointer(lua, -1);
    lua_getfield(lua, -1, "New");
    kinds_[i].make = luaL_ref(lua, LUA_REGISTRYINDEX);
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
  auto kind = std::ranges::find(kinds_, meta, &Kind::meta);
  if (kind == kinds_.end()) return {};

  lua_pushvalue(lua, index);
  const auto number = [&](const char* name) {
    lua_pushstring(lua, name);
    lua_rawget(lua, -2);
    if (!lua_isnumber(lua, -1)) throw engine::BadValue(std::string("a tuple's ") + name + " is no number");
    const float read = static_cast<float>(lua_tonumber(lua, -1));
    lua_pop(lua, 1);
    return read;
  };
  const auto read = [&]() -> engine::Value {
    switch (kind - kinds_.begin()) {
      case 0:
        return engine::Vector2{number("x"), number("y")};
      case 1:
        return engine::Vector3{number("x"), number("y"), number("z")};
      case 2:
        return engine::Vector4{number("x"), number("y"), number("z"), number("w")};
      case 3: {
        const float w = number("w");
        return engine::Quaternion{w, number("x"), number("y"), number("z")};
      }
      case 4:
        return engine::Color{number("r"), number("g"), number("b"), number("a")};
      default:
        return engine::Rect{number("x"), number("y"), number("width"), number("height")};
    }
  };
  engine::Value value = read();
  lua_pop(lua, 1);
  return value;
}

}  // namespace pelm::lua
