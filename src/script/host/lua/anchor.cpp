#include "script/host/lua/anchor.h"

#include "engine/base/log.h"
#include "script/host/lua/stack.h"

namespace pelm::lua {

using engine::Value;

Anchor::Anchor(lua_State* lua, int index) : link_(Runtime::Of(lua).link_), address_(lua_topointer(lua, index)) {
  lua_pushvalue(lua, index);
  reference_ = luaL_ref(lua, LUA_REGISTRYINDEX);
}

Anchor::~Anchor() {
  if (!runtime()) return;
  runtime()->anchors_.erase(address_);
  luaL_unref(runtime()->Current(), LUA_REGISTRYINDEX, reference_);
}

void Anchor::Push(lua_State* lua) const { lua_rawgeti(lua, LUA_REGISTRYINDEX, reference_); }

template <class Kind>
std::shared_ptr<Kind> Anchor::Of(lua_State* lua, int index) {
  std::weak_ptr<Anchor>& known = Runtime::Of(lua).anchors_[lua_topointer(lua, index)];
  std::shared_ptr<Anchor> anchor = known.lock();
  if (!anchor) known = anchor = std::make_shared<Kind>(lua, index);
  return std::static_pointer_cast<Kind>(anchor);
}

template std::shared_ptr<FunctionAnchor> Anchor::Of(lua_State* lua, int index);
template std::shared_ptr<TableAnchor> Anchor::Of(lua_State* lua, int index);

std::vector<Value> FunctionAnchor::Call(std::span<const Value> arguments) {
  if (!runtime()) return {};
  std::shared_ptr<Runtime> alive = runtime()->shared_from_this();  // also if it is closed meanwhile
  lua_State* lua = alive->Current();
  StackEnd end(lua);
  const int before = lua_gettop(lua);
  std::vector<Value> results;
  engine::Guard("A script", [&] {
    Push(lua);
    for (const Value& argument : arguments) lua::Push(lua, argument);
    alive->Call(static_cast<int>(arguments.size()), LUA_MULTRET);
    for (int i = before + 1; i <= lua_gettop(lua); ++i) results.push_back(Read(lua, i));
  });
  return results;
}

// Tables may answer by functions of their own, which may fail. So reading and writing are calls, too.

static int GetEntry(lua_State* lua) {
  lua_gettable(lua, 1);
  return 1;
}

static int SetEntry(lua_State* lua) {
  lua_settable(lua, 1);
  return 0;
}

Value TableAnchor::Get(const Value& key) const {
  lua_State* lua = runtime()->Current();
  StackEnd end(lua);
  lua_pushcfunction(lua, GetEntry);
  Push(lua);
  lua::Push(lua, key);
  runtime()->Call(2, 1);
  return Read(lua, -1);
}

void TableAnchor::Set(const Value& key, const Value& value) {
  lua_State* lua = runtime()->Current();
  StackEnd end(lua);
  lua_pushcfunction(lua, SetEntry);
  Push(lua);
  lua::Push(lua, key);
  lua::Push(lua, value);
  runtime()->Call(3, 0);
}

int TableAnchor::Length() const {
  lua_State* lua = runtime()->Current();
  StackEnd end(lua);
  Push(lua);
  return static_cast<int>(lua_objlen(lua, -1));
}

void TableAnchor::ForEach(const std::function<void(const Value&, const Value&)>& visit) const {
  std::vector<std::pair<Value, Value>> entries;  // as they are now: the visitor may change the table
  {
    lua_State* lua = runtime()->Current();
    StackEnd end(lua);
    Push(lua);
    for (lua_pushnil(lua); lua_next(lua, -2); lua_pop(lua, 1)) entries.emplace_back(Read(lua, -2), Read(lua, -1));
  }
  for (const auto& [key, value] : entries) visit(key, value);
}

}  // namespace pelm::lua
