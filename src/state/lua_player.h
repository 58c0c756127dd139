/*
 * Ties a script object to an existing player: it is built around that player and keeps a reference
 * to it, not a copy.
 */
#pragma once

#include "engine/type/ref.h"

namespace engine {
template <class T>
class TypeOf;
}

namespace pelm {

class Player;

/// How scripts see a player.
class LuaPlayer : public engine::SharedObject {
 public:
  explicit LuaPlayer(Player& player);
  ~LuaPlayer() override;

  static void Describe(engine::TypeOf<LuaPlayer>& type);

 private:
  engine::Ref<Player> player_;
};

}  // namespace pelm
