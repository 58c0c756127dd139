#pragma once

#include <deque>
#include <lua.hpp>
#include <string>
#include <unordered_map>

#include "engine/type/type.h"
#include "script/host/lua/tuples.h"

namespace pelm::lua {

/// How described classes and their objects look to scripts.
///
/// A script that holds an object holds one handle, always the same. An object of a scene is only watched: its handle
/// stands for nothing once the object is gone. One that its users own together is held.
class Classes {
 public:
  explicit Classes(lua_State* lua);

  void PushObject(lua_State* lua, const engine::Value::Handle& handle);
  /// The object whose handle is at that place of the stack; nullptr if there is no handle.
  static const engine::Value::Handle* ObjectAt(lua_State* lua, int index);

  void PushClass(lua_State* lua, const engine::Type& type);  // the table of its static members

 private:
  struct Member {
    std::string name;          // "LuaFramework.LuaBehaviour.AddClick"
    const engine::Type* type;  // of the object that it is called on; null for a static one
    const engine::Method* method;
    const engine::Field* field;
    int tuple = Tuples::kNone;  // the kind that the field holds
  };
  struct Arguments;

  /// References to what "prelude/classes.lua" has made of a class.
  struct Made {
    int meta;   // what its objects have in common
    int table;  // of its static members
    int all;    // also what derived classes inherit
  };
  const Made& MadeOf(lua_State* lua, const engine::Type& type);
  void AddMembers(lua_State* lua, const engine::Type& type, const std::string& prefix);
  void AddFunction(lua_State* lua, const char* part, const std::string& name, lua_CFunction function, Member member);

  static int Call(lua_State* lua);
  static int Get(lua_State* lua);
  static int Set(lua_State* lua);
  static int Collect(lua_State* lua);
  static int ToText(lua_State* lua);
  static int IsNone(lua_State* lua);
  static void* Self(lua_State* lua, const Member& member);

  std::deque<Member> members_;  // the functions of scripts point to them
  std::unordered_map<const engine::Type*, Made> made_;
  int handles_;  // reference to the handles by object; holds none of them
};

}  // namespace pelm::lua
