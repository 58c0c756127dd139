/*
 * Gives scripts a view of a guild that holds no data of its own: each access goes through guild_
 * to the Guild itself, so changes made there show at once.
 */
#include "state/lua_guild.h"

#include "engine/type/type_of.h"
#include "state/guild.h"

namespace pelm {

LuaGuild::LuaGuild(Guild& guild) : guild_(guild) {}

LuaGuild::~LuaGuild() = default;

// Guild::Init resets the values and vars; the other fields stay as they are.
void LuaGuild::Clear() { guild_->Init(); }

void LuaGuild::Describe(engine::TypeOf<LuaGuild>& type) {
  using Self = LuaGuild;
  // Scripts reach the members by the quoted names, so a changed spelling breaks their calls. The
  // setters only write to the client's Guild and send nothing to the server. GetDeclaration is
  // computed like Id and Name, not a method.
  type.ForScripts()
      .Static("New", [](Guild& guild) { return std::make_shared<LuaGuild>(guild); })
      .Computed("Id", [](const Self& self) { return self.guild_->id; })
      .Computed("Name", [](const Self& self) { return self.guild_->name; })
      .Computed("GetDeclaration", [](const Self& self) { return self.guild_->declaration; })
      .Method("SetName", [](Self& self, std::string name) { self.guild_->name = std::move(name); })
      .Method("SetDeclaration", [](Self& self, std::string text) { self.guild_->declaration = std::move(text); })
      .Method("SetJoinLvlLimit", [](Self& self, int level) { self.guild_->joinlimit = level; })
      .Method("GetJionLvlLimit", [](Self& self) { return self.guild_->joinlimit; })
      .Method("GetValue", [](Self& self, uint32_t key) { return self.guild_->GetValues().GetValue(key); })
      .Method("GetVar",
              [](Self& self, uint32_t high, uint32_t low) { return self.guild_->GetVars().GetVar(high, low); });
}

}  // namespace pelm
