/*
 * Gives an actor its number, its name and the object that stands for it in scripts. An Actor
 * creates its LuaActor when it is constructed and shares ownership of it, and the LuaActor refers
 * back to the Actor.
 */
#pragma once

#include <cstdint>
#include <string>

#include "engine/type/type_of.h"

namespace pelm {

class Actor;

/// How scripts see an Actor.
class LuaActor : public engine::SharedObject {
 public:
  explicit LuaActor(engine::Ref<Actor> actor) : actor(std::move(actor)) {}
  const engine::Ref<Actor> actor;

  static void Describe(engine::TypeOf<LuaActor>& type);
};

/// Somebody with a number and a name.
class Actor : public engine::SharedObject {
 public:
  Actor() : lua_(std::make_shared<LuaActor>(this)) {}

  int32_t Id = 0;
  std::string Name;
  LuaActor& GetLua() const { return *lua_; }

 private:
  const std::shared_ptr<LuaActor> lua_;
};

// Defined down here because Actor is only declared where LuaActor stands.
inline void LuaActor::Describe(engine::TypeOf<LuaActor>& type) {
  type.ForScripts().Constructor<engine::Ref<Actor>>().Computed("actor",
                                                               [](const LuaActor& self) { return self.actor; });
}

}  // namespace pelm
