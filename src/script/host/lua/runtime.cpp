/*
 * Owns a Lua state from its first allocation to lua_close, and lets C++ load, call and look up
 * scripts in it. Make builds it in a fixed order: libraries, modules, traceback handler, loaders,
 * prelude. Text goes through Load, which leaves a function on the stack, and then through Call,
 * which runs it and turns a failure into ScriptError. Both work on current_, the thread that
 * Entered sets while a script has called C++, so nested calls go on in the coroutine they came
 * from.
 */
#include "script/host/lua/runtime.h"

#include <cstring>

#include "engine/base/log.h"
#include "script/host/lua/anchor.h"
#include "script/host/lua/classes.h"
#include "script/host/lua/modules.h"
#include "script/host/lua/prelude.h"
#include "script/host/lua/stack.h"
#include "script/host/lua/tuples.h"

namespace pelm::lua {

using engine::Value;

// ---- Beginning and end

Runtime::Pool::Pool() : idle(luaL_newstate()) {
  if (!idle) throw std::bad_alloc();
  allocate = lua_getallocf(idle, &memory);
}

// pool_ is declared first and so destroyed last: the main state, whose blocks come from this
// allocator, is closed in ~Runtime before the idle state goes.
Runtime::Pool::~Pool() { lua_close(idle); }

void* Runtime::Allocate(void* runtime, void* block, size_t old_size, size_t size) {
  const Pool& pool = static_cast<Runtime*>(runtime)->pool_;
  return pool.allocate(pool.memory, block, old_size, size);
}

// Coroutines share the allocator of their state, so this works for any thread of a Runtime, but
// not for a state made by luaL_newstate.
Runtime& Runtime::Of(lua_State* lua) {
  void* runtime;
  lua_getallocf(lua, &runtime);
  return *static_cast<Runtime*>(runtime);
}

/// Adds to an error where it happened, unless it has come through here before.
static int AddTraceback(lua_State* lua) {
  // An error can be any value. What is no string or number goes through the scripts' tostring, so
  // a table with __tostring gives its own text.
  if (!lua_tostring(lua, 1)) {
    lua_getglobal(lua, "tostring");
    lua_pushvalue(lua, 1);
    lua_call(lua, 1, 1);
    lua_replace(lua, 1);
  }
  const char* message = lua_tostring(lua, 1);
  if (message && std::strstr(message, "stack traceback:")) return 1;
  luaL_traceback(lua, lua, message, 1);
  return 1;
}

Runtime::Runtime() : main_(lua_newstate(Allocate, this)), current_(main_), link_(std::make_shared<Runtime*>(this)) {
  if (!main_) throw std::bad_alloc();
}

std::shared_ptr<Runtime> Runtime::Make(Reader read) {
  std::shared_ptr<Runtime> runtime(new Runtime);
  runtime->read_ = std::move(read);
  lua_State* lua = runtime->main_;
  luaL_openlibs(lua);
  OpenModules(lua);
  lua_pushcfunction(lua, AddTraceback);
  // Call puts this handler under each function it runs, so it must exist before the prelude does.
  runtime->traceback_ = luaL_ref(lua, LUA_REGISTRYINDEX);
  runtime->UseReader();
  runtime->RunPrelude();
  return runtime;
}

Runtime::~Runtime() {
  // Clears the link first, so that anchors that outlive this find no runtime while lua_close ends
  // the remaining objects.
  Close();
  lua_close(main_);
}

void Runtime::RunPrelude() {
  lua_newtable(main_);
  host_ = luaL_ref(main_, LUA_REGISTRYINDEX);
  for (const auto& [name, text] : Prelude()) {
    Load(text, name);
    lua_rawgeti(main_, LUA_REGISTRYINDEX, host_);
    Call(1, 0);
  }
  // Tuples looks up entries of the host table as it is built, so the prelude must have run.
  classes_ = std::make_unique<Classes>(main_);
  tuples_ = std::make_unique<Tuples>(main_);
}

void Runtime::PushHost(lua_State* lua, const char* name) const {
  lua_rawgeti(lua, LUA_REGISTRYINDEX, host_);
  lua_getfield(lua, -1, name);
  lua_remove(lua, -2);
}

void Runtime::SetHost(const char* name, const engine::Callable& function) {
  StackEnd end(current_);
  lua_rawgeti(current_, LUA_REGISTRYINDEX, host_);
  lua::Push(current_, function);
  lua_setfield(current_, -2, name);
}

// ---- Running scripts

void Runtime::Call(int arguments, int results) {
  constexpr int kDeepest = 200;
  if (depth_ >= kDeepest) throw ScriptError("scripts and the client have called each other too often without an end");
  lua_State* lua = current_;
  // With 2 arguments and a top of 5 the function is at 3. The handler goes to 3 and pushes it up
  // to 4; after lua_pcall the results start at 4, and removing the handler moves them down to 3,
  // where the function was.
  const int function = lua_gettop(lua) - arguments;
  lua_rawgeti(lua, LUA_REGISTRYINDEX, traceback_);
  lua_insert(lua, function);
  ++depth_;
  const int status = lua_pcall(lua, arguments, results, function);
  --depth_;
  lua_remove(lua, function);
  if (status == 0) return;
  const char* message = lua_tostring(lua, -1);
  ScriptError error(message ? message : "a script failed without a message");
  lua_pop(lua, 1);
  throw error;
}

void Runtime::Load(const std::string& text, const std::string& chunk_name) {
  if (luaL_loadbuffer(current_, text.data(), text.size(), chunk_name.c_str()) == 0) return;
  ScriptError error(lua_tostring(current_, -1));
  lua_pop(current_, 1);
  throw error;
}

void Runtime::CheckSyntax(const std::string& text, const std::string& chunk_name) {
  // A state of its own keeps the check away from the running scripts. The exception copies the
  // message before the state is closed.
  const std::unique_ptr<lua_State, void (*)(lua_State*)> lua(luaL_newstate(), lua_close);
  if (luaL_loadbuffer(lua.get(), text.data(), text.size(), chunk_name.c_str()) != 0)
    throw ScriptError(lua_tostring(lua.get(), -1));
}

void Runtime::Run(const std::string& text, const std::string& chunk_name) {
  // The script may drop the last owner, as by closing its manager; this keeps the state until the
  // call has returned.
  std::shared_ptr<Runtime> alive = shared_from_this();
  Load(text, chunk_name);
  Call(0, 0);
}

void Runtime::RunFile(const std::string& name) { Run(read_(name), "@" + name); }

Value Runtime::Require(const std::string& module) {
  std::shared_ptr<Runtime> alive = shared_from_this();
  StackEnd end(current_);
  lua_getglobal(current_, "require");
  lua::Push(current_, module);
  Call(1, 1);
  return Read(current_, -1);
}

/// The scripts that "require" finds are the client's own, and no files of the machine.
void Runtime::UseReader() {
  lua_getglobal(main_, "package");
  lua_getfield(main_, -1, "loaders");
  lua_createtable(main_, 2, 0);
  lua_rawgeti(main_, -2, 1);  // what is known without a file
  lua_rawseti(main_, -2, 1);
  lua_pushcfunction(main_, [](lua_State* lua) {
    // Captures just the pointer, because Guarded may leave by lua_error, which skips destructors.
    // The string lives inside the lambda and has ended by then.
    return Guarded(lua, [=] {
      std::string name = luaL_checkstring(lua, 1);
      std::ranges::replace(name, '.', '/');
      Runtime& runtime = Of(lua);
      runtime.Load(runtime.read_(name), "@" + name);
      return 1;
    });
  });
  lua_rawseti(main_, -2, 2);
  lua_setfield(main_, -3, "loaders");
  lua_pop(main_, 2);
}

std::vector<Value> Runtime::CallTop(std::span<const Value> arguments) {
  lua_State* lua = current_;
  const int before = lua_gettop(lua) - 1;
  for (const Value& argument : arguments) lua::Push(lua, argument);
  Call(static_cast<int>(arguments.size()), LUA_MULTRET);
  std::vector<Value> results;
  for (int i = before + 1; i <= lua_gettop(lua); ++i) results.push_back(Read(lua, i));
  lua_settop(lua, before);
  return results;
}

bool Runtime::PushFunction(std::string_view name) {
  const int before = lua_gettop(current_);
  lua_pushvalue(current_, LUA_GLOBALSINDEX);
  while (lua_istable(current_, -1)) {
    // For "Game.OnInitOK" dot is 4, then 8 with the rest "OnInitOK", whose length it equals: that
    // was the last part.
    const size_t dot = std::min(name.find('.'), name.size());
    lua_pushlstring(current_, name.data(), dot);
    // A raw read runs no metamethods, so a missing name gives nil and can't raise a script's error
    // outside a protected call.
    lua_rawget(current_, -2);
    lua_replace(current_, -2);
    if (dot == name.size()) {
      if (lua_isfunction(current_, -1)) return true;
      break;
    }
    name.remove_prefix(dot + 1);
  }
  lua_settop(current_, before);
  return false;
}

engine::Callable Runtime::Function(std::string_view name) {
  StackEnd end(current_);
  return PushFunction(name) ? *Read(current_, -1).If<engine::Callable>() : engine::Callable();
}

std::vector<Value> Runtime::CallNamed(std::string_view name, std::span<const Value> arguments) {
  const std::shared_ptr<Runtime> alive = shared_from_this();
  std::vector<Value> results;
  engine::Guard("A script", [&] {
    StackEnd end(current_);
    if (PushFunction(name)) results = CallTop(arguments);
  });
  return results;
}

void Runtime::CollectGarbage() {
  for (int i = 0; i < 2; ++i) lua_gc(current_, LUA_GCCOLLECT, 0);  // what has an ending of its own goes with the second
}

// Lua counts whole kilobytes and the remaining bytes apart: 3 and 100 make 3172.
size_t Runtime::Memory() const { return lua_gc(main_, LUA_GCCOUNT, 0) * 1024ul + lua_gc(main_, LUA_GCCOUNTB, 0); }

// ---- Names

void Runtime::Bind(const engine::Type& type) {
  StackEnd end(current_);
  PushHost(current_, "Module");
  lua::Push(current_, type.Module());
  Call(1, 1);
  lua::Push(current_, type.Name());
  classes_->PushClass(current_, type);
  lua_rawset(current_, -3);
}

void Runtime::BindDelegate(const std::string& name, const std::string& module) {
  StackEnd end(current_);
  PushHost(current_, "Module");
  lua::Push(current_, module);
  Call(1, 1);
  lua::Push(current_, name);
  PushHost(current_, "MakeDelegate");
  lua::Push(current_, module.empty() ? name : module + "." + name);
  Call(1, 1);
  lua_rawset(current_, -3);
}

}  // namespace pelm::lua
