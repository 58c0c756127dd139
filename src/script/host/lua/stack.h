#pragma once

#include <exception>
#include <lua.hpp>
#include <string>

#include "engine/type/value.h"
#include "script/host/lua/runtime.h"

/// How values get onto a Lua stack and from it, and how C++ code is called from there. Only the binding includes this.
namespace pelm::lua {

void Push(lua_State* lua, const engine::Value& value);
/// Throws BadValue for what means nothing outside: a thread, an object of another library.
inline engine::Value Read(lua_State* lua, int index);

/// Takes off the stack what was put there since.
class StackEnd {
 public:
  explicit StackEnd(lua_State* lua) : lua_(lua), top_(lua_gettop(lua)) {}
  ~StackEnd() { lua_settop(lua_, top_); }
  StackEnd(const StackEnd&) = delete;

 private:
  lua_State* lua_;
  int top_;
};

namespace detail {

engine::Value ReadOther(lua_State* lua, int index);

inline constexpr int kFailed = -1;
void PushError(lua_State* lua, const std::exception& error);

template <class F>
int Try(lua_State* lua, const F& work) {
  Runtime::Entered entered(lua);
  try {
    return work();
  } catch (const std::exception& error) {
    PushError(lua, error);
    return kFailed;
  }
}

}  // namespace detail

engine::Value Read(lua_State* lua, int index) {
  if (lua_type(lua, index) == LUA_TNUMBER) return lua_tonumber(lua, index);  // the most frequent kind
  return detail::ReadOther(lua, index);
}

/// The inside of a function that scripts call: `work` leaves its results on the stack and returns their number. What it
/// throws becomes a script error, but only here, where nothing is left that must end.
template <class F>
int Guarded(lua_State* lua, const F& work) {
  static_assert(std::is_trivially_destructible_v<F>);
  int results = detail::Try(lua, work);
  return results == detail::kFailed ? lua_error(lua) : results;
}

}  // namespace pelm::lua
