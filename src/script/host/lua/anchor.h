#pragma once

#include <memory>

#include "engine/type/callable.h"
#include "engine/type/table.h"

struct lua_State;

namespace pelm::lua {

class Runtime;

/// Keeps a function or table of a script for C++ code. There is one for each, so the same function compares equal.
class Anchor {
 public:
  Anchor(lua_State* lua, int index);
  virtual ~Anchor();
  Anchor(const Anchor&) = delete;

  Runtime* runtime() const { return *link_; }  // null once it was closed
  void Push(lua_State* lua) const;

  /// That of the function or table at a place of the stack.
  template <class Kind>
  static std::shared_ptr<Kind> Of(lua_State* lua, int index);

 private:
  std::shared_ptr<Runtime*> link_;
  const void* address_;
  int reference_;
};

class FunctionAnchor : public Anchor, public engine::Callable::Target {
 public:
  using Anchor::Anchor;
  bool IsAlive() const override { return runtime(); }
  std::vector<engine::Value> Call(std::span<const engine::Value> arguments) override;
};

class TableAnchor : public Anchor, public engine::Table::Target {
 public:
  using Anchor::Anchor;
  bool IsAlive() const override { return runtime(); }
  engine::Value Get(const engine::Value& key) const override;
  void Set(const engine::Value& key, const engine::Value& value) override;
  int Length() const override;
  void ForEach(const std::function<void(const engine::Value&, const engine::Value&)>& visit) const override;
};

}  // namespace pelm::lua
