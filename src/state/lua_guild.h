#pragma once

#include "engine/type/ref.h"

namespace engine {
template <class T>
class TypeOf;
}

namespace pelm {

class Guild;

/// How scripts see a guild.
class LuaGuild : public engine::SharedObject {
 public:
  explicit LuaGuild(Guild& guild);
  ~LuaGuild() override;

  void Clear();  // forgets what the server said in numbers; not for scripts

  static void Describe(engine::TypeOf<LuaGuild>& type);

 private:
  engine::Ref<Guild> guild_;
};

}  // namespace pelm
