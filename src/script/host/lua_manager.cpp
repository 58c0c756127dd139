/*
 * Starts the scripts, passes the frame's beats to them and ends them, for C++, for scripts and for
 * a console command. InitStart makes a runtime, binds the classes, runs Main and then keeps the
 * three beat functions that the updates call. Without a runtime DoFile and Require throw, while
 * DoString, CallFunction and LuaGC do nothing.
 */
#include "script/host/lua_manager.h"

#include <stdexcept>

#include "assets/lua_client_const.h"
#include "config/log/script_stack.h"
#include "engine/base/clock.h"
#include "engine/control/commands.h"
#include "engine/type/type_of.h"
#include "framework/facade/app_facade.h"
#include "script/host/bound_classes.h"
#include "script/host/lua/runtime.h"
#include "script/host/lua_loader.h"

namespace pelm {

using engine::The;

static constexpr const char* kChunkName = "LuaState.cs";  // what error lines call a text that is no file

LuaManager* LuaManager::Find() { return AppFacade::Instance().GetManager<LuaManager>("LuaManager"); }

// ---- From start to end

void LuaManager::OnCreate() {
  // The manager may be gone when something is logged later, hence the test. The text runs in the
  // current thread, so its traceback includes a script that has called C++.
  The<ScriptStack>().log = [self = engine::Ref(this)](bool as_error) {
    if (self) self->DoString(as_error ? "Debug.LogError(debug.traceback())" : "Debug.LogWarning(debug.traceback())");
  };
}

void LuaManager::InitStart() {
  Close();
  // The local pointer keeps this run alive and lets the check below notice another one.
  const std::shared_ptr<lua::Runtime> started = runtime_ = lua::Runtime::Make(LuaLoader::ReadFile);
  BindClasses(*started);
  LetScriptsWait();
  DoString(LuaClientConst::SetClientConst());
  DoFile("Main.lua");
  DoString("Main()");
  // Taking the functions now would overwrite those of the newer run.
  if (runtime_ != started) return;  // the scripts have ended it, or begun anew
  update_ = started->Function("UpdateBeat.Run");
  late_update_ = started->Function("LateUpdateBeat.Run");
  fixed_update_ = started->Function("FixedUpdateBeat.Run");
}

void LuaManager::LetScriptsWait() {
  runtime_->SetHost("CallAfter", [self = engine::Ref(this)](float seconds, engine::Callable action) {
    self->CallAfter(seconds, [action] { action(); });
  });
  runtime_->SetHost("CallAtEndOfFrame", [self = engine::Ref(this)](engine::Callable action) {
    // The lambda captures nothing and takes the action as a parameter, which the coroutine keeps
    // in its frame. A capture would die with the lambda at the end of this statement, before the
    // coroutine goes on.
    self->StartRoutine([](engine::Callable action) -> engine::Routine {
      co_await engine::EndOfFrame();
      action();
    }(std::move(action)));
  });
}

void LuaManager::Close() {
  if (!runtime_) return;
  // Unlinked before it is released: a script that is just running holds the runtime through Run
  // and comes to its end, but nobody calls in anew.
  runtime_->Close();
  runtime_.reset();
}

void LuaManager::Update() { update_(The<engine::Clock>().FrameTime(), The<engine::Clock>().UnscaledFrameTime()); }
void LuaManager::LateUpdate() { late_update_(); }
void LuaManager::FixedUpdate() { fixed_update_(The<engine::Clock>().FixedStep()); }

// ---- Running scripts

lua::Runtime& LuaManager::Runtime() const {
  if (!runtime_) throw std::logic_error("the scripts haven't been started");
  return *runtime_;
}

void LuaManager::DoFile(const std::string& name) { Runtime().RunFile(name); }

engine::Value LuaManager::Require(const std::string& module) { return Runtime().Require(module); }

void LuaManager::DoString(const std::string& chunk) {
  // No "@" stands before the name, so an error in the first line begins with [string
  // "LuaState.cs"]:1:.
  if (runtime_) runtime_->Run(chunk, kChunkName);
}

std::vector<engine::Value> LuaManager::CallFunction(const std::string& name, std::span<const engine::Value> arguments) {
  return runtime_ ? runtime_->CallNamed(name, arguments) : std::vector<engine::Value>();
}

void LuaManager::LuaGC() {
  if (runtime_) runtime_->CollectGarbage();
}

void LuaManager::AttachProfiler() {
  if (profiler_) return;
  profiler_ = Require("Engine.Profiler").As<engine::Table>();
  // The table goes along as the first argument, as in profiler:start().
  profiler_.Get("start").As<engine::Callable>()(profiler_);
}

void LuaManager::DetachProfiler() {
  if (!profiler_) return;
  profiler_.Get("stop").As<engine::Callable>()(profiler_);
  profiler_ = {};
}

void LuaManager::Describe(engine::TypeOf<LuaManager>& type) {
  type.ForScripts("LuaFramework")
      .Base<Manager>()
      .Method<&LuaManager::InitStart>()
      .Method<&LuaManager::Close>()
      .Method<&LuaManager::DoFile>()
      .Method<&LuaManager::DoString>()
      .Method<&LuaManager::Require>()
      .Method("CallFunction",
              [](LuaManager& self, std::span<const engine::Value> all) {
                if (all.empty()) throw engine::BadValue("CallFunction needs the name of a function");
                // CallFunction("Game.OnInitOK", 5) calls that function with 5 alone.
                auto results = self.CallFunction(all[0].As<std::string>(), all.subspan(1));
                // Even a single result comes as a list; no result is null.
                return results.empty() ? engine::Value() : engine::Value(std::move(results));
              })
      .Method<&LuaManager::LuaGC>()
      .Method<&LuaManager::AttachProfiler>()
      .Method<&LuaManager::DetachProfiler>();
}

static engine::RoutineOf<std::string> RunCode(engine::Words words) {
  auto* scripts = LuaManager::Find();
  if (!scripts) throw std::runtime_error("the scripts haven't been started");
  scripts->DoString(words.From(0));
  co_return "";
}

void AddScriptCommand() {
  The<engine::Commands>().Add("script", "<code> ...", "runs a piece of script; 'texts' go in single quotes", RunCode);
}

}  // namespace pelm
