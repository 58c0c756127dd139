#pragma once

#include <functional>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/type/type.h"

struct lua_State;

namespace pelm::lua {

class Anchor;
class Classes;
class Tuples;

/// What a script failed with, and where it was.
class ScriptError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// One run of the scripts: a Lua state that knows the client's classes.
///
/// Functions and tables that it hands out may outlive it; they do nothing then.
class Runtime : public std::enable_shared_from_this<Runtime> {
 public:
  /// Returns the text of a script by its name, or throws.
  using Reader = std::function<std::string(const std::string& name)>;
  static std::shared_ptr<Runtime> Make(Reader read);
  ~Runtime();

  /// Nobody can call into it from now on. What runs at the moment comes to its end.
  void Close() { *link_ = nullptr; }

  /// Throws ScriptError if this is no script. It doesn't run.
  static void CheckSyntax(const std::string& text, const std::string& chunk_name);

  // ---- Running scripts. These throw ScriptError.
  void Run(const std::string& text, const std::string& chunk_name);
  void RunFile(const std::string& name);
  engine::Value Require(const std::string& module);

  /// "Game.OnInitOK" is the function OnInitOK of the global table Game. Null if there is no such function. What it
  /// fails with is logged, and not thrown.
  engine::Callable Function(std::string_view name);
  /// The same, called at once: all its results.
  std::vector<engine::Value> CallNamed(std::string_view name, std::span<const engine::Value> arguments);

  // ---- What scripts see.
  void Bind(const engine::Type& type);  // in its module
  /// Makes a kind of callback from a function and, if it is given, a table that the function gets first.
  void BindDelegate(const std::string& name, const std::string& module);

  /// Gives the prelude a function that scripts don't see.
  void SetHost(const char* name, const engine::Callable& function);

  void CollectGarbage();
  size_t Memory() const;  // of everything that scripts hold, in bytes

  // ---- For the binding itself.
  static Runtime& Of(lua_State* lua);
  Classes& GetClasses() const { return *classes_; }
  const Tuples& GetTuples() const { return *tuples_; }
  void PushHost(lua_State* lua, const char* name) const;  // what the files in "prelude" have made for us
  /// Calls the function below the topmost `arguments` values, and leaves `results` in their place.
  void Call(int arguments, int results);
  /// Calls the topmost function, and takes its results off the stack.
  std::vector<engine::Value> CallTop(std::span<const engine::Value> arguments);

  /// The thread in which C++ code was called. What it calls goes on there.
  class Entered {
   public:
    explicit Entered(lua_State* lua) : runtime_(Of(lua)), former_(std::exchange(runtime_.current_, lua)) {}
    ~Entered() { runtime_.current_ = former_; }
    Entered(const Entered&) = delete;

   private:
    Runtime& runtime_;
    lua_State* former_;
  };
  lua_State* Current() const { return current_; }

 private:
  friend class Anchor;
  Runtime();
  void RunPrelude();
  void UseReader();
  void Load(const std::string& text, const std::string& chunk_name);
  bool PushFunction(std::string_view name);  // or leaves the stack as it is

  /// Lua's own allocator, which makes and frees its many small tables faster than malloc does. A state has one of its
  /// own, and this is that of a second, idle state: ours has `Allocate` in its place, by which `Of` finds the runtime.
  struct Pool {
    Pool();
    ~Pool();
    lua_State* idle;
    void* (*allocate)(void* memory, void* block, size_t old_size, size_t size);
    void* memory;
  };
  static void* Allocate(void* runtime, void* block, size_t old_size, size_t size);

  Pool pool_;
  Reader read_;
  lua_State* main_;
  lua_State* current_;
  std::unique_ptr<Classes> classes_;
  std::unique_ptr<Tuples> tuples_;
  int depth_ = 0;                                                   // of calls that wait for calls into scripts
  int host_ = 0;                                                    // reference to the table of PushHost
  int traceback_ = 0;                                               // reference to what adds the place to an error
  std::unordered_map<const void*, std::weak_ptr<Anchor>> anchors_;  // by the address of what they hold
  std::shared_ptr<Runtime*> link_;                                  // leads the anchors here, until this is closed
};

}  // namespace pelm::lua
