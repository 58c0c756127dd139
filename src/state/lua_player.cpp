/*
 * Gives scripts a view of the player, which reads and writes the Player behind player_ directly.
 * The setters change the client's state only; CallServerScript is the one entry here that sends
 * something. Guild membership links this view to the shared Guild, whose own view GetMyGuild hands
 * out.
 */
#include "state/lua_player.h"

#include "engine/type/type_of.h"
#include "net/messages/ids.pb.h"
#include "net/messages/state.pb.h"
#include "net/net.h"
#include "state/guild.h"
#include "state/lua_guild.h"
#include "state/player.h"

namespace pelm {

static void CallServer(std::string bytes) {
  Packet::ScriptCallNtf call;
  // The script's bytes go into the message as they are, without being read here.
  call.set_buff(std::move(bytes));
  Net::Instance().Send(Packet::SCRIPTCALL_NTF, call, true);
}

static void SetGuild(Player& player, uint64_t id) {
  // An id of 0 means no guild. After SetGuildId(7) GetMyGuild returns the guild's view, and after
  // SetGuildId(0) it returns null.
  player.GuildId = id;
  if (id == 0) Guild::Self().GetLua().Clear();  // nothing of the former one is left
}

LuaPlayer::LuaPlayer(Player& player) : player_(player) {}

LuaPlayer::~LuaPlayer() = default;

void LuaPlayer::Describe(engine::TypeOf<LuaPlayer>& type) {
  using Self = LuaPlayer;
  // SetGuildId goes through SetGuild rather than writing the field as the other setters do,
  // because leaving a guild must also reset the values and vars of the shared Guild.
  type.ForScripts()
      .Static("New", [](Player& player) { return std::make_shared<LuaPlayer>(player); })
      .Computed("Id", [](const Self& self) { return self.player_->Id; })
      .Computed("Role", [](const Self& self) { return self.player_->Role; })
      .Computed("NickName", [](const Self& self) { return self.player_->NickName; })
      .Computed("GuildId", [](const Self& self) { return self.player_->GuildId; })
      .Computed("AutoGraph", [](const Self& self) { return self.player_->AutoGraph; })
      .Method("SetRole", [](Self& self, uint32_t role) { self.player_->Role = role; })
      .Method("SetNickName", [](Self& self, std::string name) { self.player_->NickName = std::move(name); })
      .Method("SetGuildId", [](Self& self, uint64_t id) { SetGuild(*self.player_, id); })
      .Method("SetAutoGraph", [](Self& self, std::string text) { self.player_->AutoGraph = std::move(text); })
      .Method("GetValue", [](Self& self, uint32_t key) { return self.player_->GetValues().GetValue(key); })
      .Method("GetVar",
              [](Self& self, uint32_t high, uint32_t low) { return self.player_->GetVars().GetVar(high, low); })
      .Method("GetMyGuild", [](Self& self) { return self.player_->GuildId ? &Guild::Self().GetLua() : nullptr; })
      .Method("CallServerScript", [](Self&, std::string bytes) { CallServer(std::move(bytes)); });
}

}  // namespace pelm
