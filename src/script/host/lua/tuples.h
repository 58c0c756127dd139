#pragma once

#include <array>
#include <lua.hpp>
#include <optional>
#include <span>
#include <string_view>

#include "engine/type/convert.h"

namespace pelm::lua {

/// Vectors, colours and the like: C++ values that are small tables in scripts. "prelude/tuples.lua" makes them.
class Tuples {
 public:
  explicit Tuples(lua_State* lua);  // the prelude has run

  template <engine::Tuple T>
  void Push(lua_State* lua, T tuple) const {
    constexpr int kind = KindNamed(engine::KindOf<T>().name);
    Push(lua, kind, engine::Convert<T>::Numbers(tuple));
  }
  /// Empty if the table at that place is another one.
  std::optional<engine::Value> Read(lua_State* lua, int index) const;

  // Fields get them as numbers alone: see WriteAsNumbers in "prelude/classes.lua".
  static constexpr int KindNamed(std::string_view name) {  // "Vector3"; kNone for what is none of them
    for (int kind = 0; kind < kKinds; ++kind) {
      if (kNames[kind] == name) return kind;
    }
    return kNone;
  }
  static constexpr int kNone = -1;
  static engine::Value ReadNumbers(lua_State* lua, int first, int kind);

 private:
  static constexpr int kKinds = 6;
  static constexpr const char* kNames[kKinds] = {"Vector2", "Vector3", "Vector4", "Quaternion", "Color", "Rect"};

  struct Class {
    const void* table;
    int make, numbers;  // references to the functions that make one of its numbers, and return them
  };
  void Push(lua_State* lua, int kind, std::span<const float> numbers) const;

  std::array<Class, kKinds> classes_;
};

}  // namespace pelm::lua
