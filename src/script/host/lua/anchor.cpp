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

namespace {

/// What is done with a script's value. The runtime lives on until it is over, and the stack is left as it was.
struct Use {
  explicit Use(const Anchor& anchor)
      : runtime(anchor.runtime()->shared_from_this()), lua(runtime->Current()), end(lua) {}
  std::shared_ptr<Runtime> runtime;
  lua_State* lua;
  StackEnd end;
};

}  // namespace

std::vector<Value> FunctionAnchor::Call(std::span<const Value> arguments) {
  if (!runtime()) return {};
  std::vector<Value> results;
  engine::Guard("A script", [&] {
    Use use(*this);
    Push(use.lua);
    results = use.runtime->CallTop(arguments);
  });
  return results;
}

// Tables may answer by functions of their own, which may fail. So writing is a call, too, and so is reading what the table
// itself doesn't hold.

static int GetEntry(lua_State* lua) {
  lua_gettable(lua, 1);
  return 1;
}

static int SetEntry(lua_State* lua) {
  lua_settable(lua, 1);
  return 0;
}

Value TableAnchor::Get(const Value& key) const {
  Use use(*this);
  Push(use.lua);
  lua::Push(use.lua, key);
  lua_rawget(use.lua, -2);
  if (!lua_isnil(use.lua, -1) || !lua_getmetatable(use.lua, -2)) return Read(use.lua, -1);
  lua_pushcfunction(use.lua, GetEntry);
  Push(use.lua);
  lua::Push(use.lua, key);
  use.runtime->Call(2, 1);
  return Read(use.lua, -1);
}

void TableAnchor::Set(const Value& key, const Value& value) {
  Use use(*this);
  lua_pushcfunction(use.lua, SetEntry);
  Push(use.lua);
  lua::Push(use.lua, key);
  lua::Push(use.lua, value);
  use.runtime->Call(3, 0);
}

int TableAnchor::Length() const {
  Use use(*this);
  Push(use.lua);
  return static_cast<int>(lua_objlen(use.lua, -1));
}

void TableAnchor::ForEach(const std::function<void(const Value&, const Value&)>& visit) const {
  std::vector<std::pair<Value, Value>> entries;  // as they are now: the visitor may change the table
  {
    Use use(*this);
    Push(use.lua);
    for (lua_pushnil(use.lua); lua_next(use.lua, -2); lua_pop(use.lua, 1)) {
      entries.emplace_back(Read(use.lua, -2), Read(use.lua, -1));
    }
  }
  for (const auto& [key, value] : entries) visit(key, value);
}

}  // namespace pelm::lua
