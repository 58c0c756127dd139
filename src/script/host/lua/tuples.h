#pragma once

#include <array>
#include <lua.hpp>
#include <optional>
#include <span>

#include "engine/type/value.h"

namespace pelm::lua {

/// Vectors, colours and the like: C++ values that are small tables in scripts.
class Tuples {
 public:
  explicit Tuples(lua_State* lua);  // the prelude has run

  void Push(lua_State* lua, engine::Vector2 v) const { Push(lua, 0, {v.x, v.y}); }
  void Push(lua_State* lua, engine::Vector3 v) const { Push(lua, 1, {v.x, v.y, v.z}); }
  void Push(lua_State* lua, engine::Vector4 v) const { Push(lua, 2, {v.x, v.y, v.z, v.w}); }
  void Push(lua_State* lua, engine::Quaternion q) const { Push(lua, 3, {q.x, q.y, q.z, q.w}); }
  void Push(lua_State* lua, engine::Color c) const { Push(lua, 4, {c.r, c.g, c.b, c.a}); }
  void Push(lua_State* lua, engine::Rect r) const { Push(lua, 5, {r.x, r.y, r.width, r.height}); }

  /// Empty if the table at that place is another one.
  std::optional<engine::Value> Read(lua_State* lua, int index) const;

 private:
  struct Kind {
    const void* meta;
    int make;                  // reference to its New
    std::array<int, 4> names;  // references to the names of its numbers
  };
  void Push(lua_State* lua, int kind, std::initializer_list<float> numbers) const;

  std::array<Kind, 6> kinds_;
};

}  // namespace pelm::lua
