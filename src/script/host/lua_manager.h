#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/type/callable.h"
#include "engine/type/value.h"
#include "framework/facade/manager.h"

namespace pelm {

namespace lua {
class Runtime;
}

/// Runs the game's scripts. Before the start and after the end there is no runtime, and nothing runs.
class LuaManager : public Manager {
 public:
  static LuaManager* Find();  // null before the game's managers are there

  /// Makes a runtime that knows the client's classes, runs "Main.lua" and calls its function Main. Throws what goes
  /// wrong.
  void InitStart();
  /// Functions and tables of scripts that somebody still holds do nothing from now on. A script that calls this runs to
  /// its end.
  void Close();

  // These throw what the script fails with, and the first two also if there is no runtime.
  void DoFile(const std::string& name);
  engine::Value Require(const std::string& module);
  void DoString(const std::string& chunk);

  /// "Game.OnInitOK" is the function OnInitOK of the global table Game. No such function, no results; what goes wrong
  /// is logged.
  std::vector<engine::Value> CallFunction(const std::string& name, std::span<const engine::Value> arguments = {});

  void LuaGC();  // collects all garbage of the scripts

  // The scripts' own profiler, the module "Engine.Profiler".
  void AttachProfiler();
  void DetachProfiler();

  static void Describe(engine::TypeOf<LuaManager>& type);

 private:
  void OnCreate() override;
  void Update() override;
  void LateUpdate() override;
  void FixedUpdate() override;
  void OnDestroy() override { Close(); }

  lua::Runtime& Runtime() const;
  void LetScriptsWait();

  std::shared_ptr<lua::Runtime> runtime_;
  engine::Callable update_, late_update_, fixed_update_;  // the scripts' beats, once they have started
  engine::Table profiler_;
};

/// For people and tools: "script <code>".
void AddScriptCommand();

}  // namespace pelm
