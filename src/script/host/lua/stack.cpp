/*
 * Carries values between Lua's stack and engine::Value, and lets scripts call C++ functions. Push
 * sends a value to the Pusher overload for its kind; ReadOther does the reverse for what is no
 * plain number. Functions and tables of scripts travel as anchors and come back as themselves in
 * the same runtime. Integers of 64 bits pass through one shared cell of the prelude by way of
 * Runtime::Call, so the given state must be the runtime's current thread. PushError words a C++
 * exception for Guarded to raise.
 */
#include "script/host/lua/stack.h"

#include <memory>
#include <new>
#include <optional>
#include <stdexcept>
#include <typeinfo>
#include <variant>

#include "script/host/lua/anchor.h"
#include "script/host/lua/classes.h"
#include "script/host/lua/tuples.h"

namespace pelm::lua {

using engine::BadValue;
using engine::Callable;
using engine::Table;
using engine::Value;

// ---- A C++ function that scripts were given

static int CallBack(lua_State* lua) {
  // Everything with a destructor lives inside this lambda and has ended when Guarded calls
  // lua_error.
  return Guarded(lua, [=] {
    std::vector<Value> arguments;
    for (int i = 1; i <= lua_gettop(lua); ++i) arguments.push_back(Read(lua, i));
    const Callable& function = *static_cast<const Callable*>(lua_touserdata(lua, lua_upvalueindex(1)));
    const std::vector<Value> results = function.Call(arguments);
    for (const Value& result : results) Push(lua, result);
    return static_cast<int>(results.size());
  });
}

static void PushFunction(lua_State* lua, const Callable& function) {
  new (lua_newuserdata(lua, sizeof(Callable))) Callable(function);
  // Creates the metatable on the first call in a state and just pushes it later. Lua frees the
  // block without knowing C++, so __gc must end the Callable.
  if (luaL_newmetatable(lua, "Callable")) {
    lua_pushcfunction(lua, [](lua_State* lua) {
      static_cast<Callable*>(lua_touserdata(lua, 1))->~Callable();
      return 0;
    });
    lua_setfield(lua, -2, "__gc");
  }
  lua_setmetatable(lua, -2);
  lua_pushcclosure(lua, CallBack, 1);
}

// ---- Values

namespace {

struct Pusher {
  lua_State* lua;

  Runtime& GetRuntime() const { return Runtime::Of(lua); }
  void operator()(std::monostate) const { lua_pushnil(lua); }
  void operator()(bool value) const { lua_pushboolean(lua, value); }
  void operator()(double value) const { lua_pushnumber(lua, value); }
  void operator()(const std::string& text) const { lua_pushlstring(lua, text.data(), text.size()); }
  void operator()(int64_t integer) const { PushInteger(integer, false); }
  void operator()(uint64_t integer) const { PushInteger(static_cast<int64_t>(integer), true); }
  void PushInteger(int64_t bits, bool is_unsigned) const {
    // The bits go straight into the cell, and FromCell makes a script's number of them. Nothing
    // may use the cell in between. The largest uint64_t is written as -1, and only the flag tells
    // the two apart.
    GetRuntime().PushHost(lua, "cell");
    *static_cast<int64_t*>(const_cast<void*>(lua_topointer(lua, -1))) = bits;
    lua_pop(lua, 1);
    GetRuntime().PushHost(lua, "FromCell");
    lua_pushboolean(lua, is_unsigned);
    GetRuntime().Call(1, 1);
  }
  template <engine::Tuple T>
  void operator()(const T& tuple) const { GetRuntime().GetTuples().Push(lua, tuple); }
  void operator()(const std::shared_ptr<const Value::List>& list) const {
    lua_createtable(lua, static_cast<int>(list->size()), 0);
    // Lua counts from 1, so item 0 goes to index 1. A null item leaves a hole there.
    for (size_t i = 0; i < list->size(); ++i) {
      Push(lua, (*list)[i]);
      lua_rawseti(lua, -2, static_cast<int>(i + 1));
    }
  }
  void operator()(const std::shared_ptr<const Value::Map>& map) const {
    lua_createtable(lua, 0, static_cast<int>(map->size()));
    for (const auto& [key, item] : *map) {
      (*this)(key);
      Push(lua, item);
      lua_rawset(lua, -3);
    }
  }
  void operator()(const Value::Handle& handle) const { GetRuntime().GetClasses().PushObject(lua, handle); }
  void operator()(const Callable& function) const {
    const auto* anchor = dynamic_cast<const FunctionAnchor*>(function.target().get());
    // A function of this runtime goes back as the very one it was. One of another runtime is
    // wrapped like any C++ function, since a reference has meaning only in its own state.
    if (anchor && anchor->runtime() == &GetRuntime())
      anchor->Push(lua);
    else if (function)
      PushFunction(lua, function);
    else
      lua_pushnil(lua);
  }
  void operator()(const Table& table) const {
    const auto* anchor = dynamic_cast<const TableAnchor*>(table.target().get());
    if (anchor && anchor->runtime() == &GetRuntime()) return anchor->Push(lua);
    if (!table) return lua_pushnil(lua);
    // A table from elsewhere is copied, so entries that scripts set in it don't reach the source.
    lua_newtable(lua);
    table.ForEach([this](const Value& key, const Value& item) {
      Push(lua, key);
      Push(lua, item);
      lua_rawset(lua, -3);
    });
  }
};

}  // namespace

void Push(lua_State* lua, const Value& value) {
  if (const double* number = value.If<double>()) return lua_pushnumber(lua, *number);  // the most frequent kind
  lua_checkstack(lua, 8);
  value.Visit(Pusher{lua});
}

static Value ReadInteger(lua_State* lua, int index) {
  Runtime& runtime = Runtime::Of(lua);
  // Copied before anything else is pushed, because a negative index would shift.
  lua_pushvalue(lua, index);
  runtime.PushHost(lua, "ToCell");
  lua_insert(lua, -2);
  runtime.Call(1, 1);
  runtime.PushHost(lua, "cell");
  const int64_t integer = *static_cast<const int64_t*>(lua_topointer(lua, -1));
  // ToCell's answer lies below the cell and says how to take the bits: -1 with true is
  // 18446744073709551615.
  const bool is_unsigned = lua_toboolean(lua, -2);
  lua_pop(lua, 2);
  return is_unsigned ? Value::Integer(static_cast<uint64_t>(integer)) : Value::Integer(integer);
}

Value detail::ReadOther(lua_State* lua, int index) {
  constexpr int kForeignData = 10;  // LuaJIT's numbers of 64 bits, and everything else of its "ffi"
  // Read keeps numbers to itself; one that came here would be refused like a thread.
  switch (lua_type(lua, index)) {
    case LUA_TNONE:
    case LUA_TNIL:
      return {};
    case LUA_TBOOLEAN:
      return lua_toboolean(lua, index) != 0;
    case LUA_TSTRING: {
      size_t length;
      // The length keeps zero bytes within the text.
      const char* text = lua_tolstring(lua, index, &length);
      return std::string(text, length);
    }
    case LUA_TTABLE:
      // Tuples are tables too, so they are tried before the table is anchored.
      if (auto tuple = Runtime::Of(lua).GetTuples().Read(lua, index)) return *tuple;
      return Table(Anchor::Of<TableAnchor>(lua, index));
    case LUA_TFUNCTION:
      return Callable(Anchor::Of<FunctionAnchor>(lua, index));
    case LUA_TUSERDATA:
      if (const Value::Handle* object = Classes::ObjectAt(lua, index)) return *object;
      break;
    case LUA_TLIGHTUSERDATA:
      if (!lua_touserdata(lua, index)) return {};  // how JSON's null is read
      break;
    case kForeignData:
      return ReadInteger(lua, index);
  }
  throw BadValue(std::string("a ") + luaL_typename(lua, index) + " means nothing outside of the scripts");
}

template <class... Kinds>
static bool IsAny(const std::exception& error) {
  return (dynamic_cast<const Kinds*>(&error) || ...);
}

/// What the C++ library says of its own functions doesn't help authors of scripts.
static std::string Reason(const std::exception& error) {
  const std::string text = error.what();
  // "map::at" and "std::bad_alloc" are the library's wording. An out_of_range whose text has no
  // "::" keeps that text.
  const bool names_a_function = text.find("::") != text.npos;
  if (names_a_function && IsAny<std::out_of_range>(error)) return "there is no such entry";
  if (names_a_function && IsAny<std::length_error, std::bad_alloc>(error)) return "there isn't enough memory for that";
  if (IsAny<std::bad_function_call>(error)) return "there is nobody to call";
  if (IsAny<std::bad_optional_access, std::bad_variant_access, std::bad_weak_ptr, std::bad_cast>(error))
    return "something is missing for that";
  if (text.starts_with("[json.")) return text.substr(text.find(']') + 2);  // "[json.exception.type_error.302] ..."
  return text;
}

void detail::PushError(lua_State* lua, const std::exception& error) {
  if (dynamic_cast<const ScriptError*>(&error))
    lua_pushliteral(lua, "");  // says already where it was
  else
    luaL_where(lua, 1);
  lua_pushstring(lua, Reason(error).c_str());
  // One string is left, such as "Main.lua:12: there is nobody to call", which Guarded raises.
  lua_concat(lua, 2);
}

}  // namespace pelm::lua
