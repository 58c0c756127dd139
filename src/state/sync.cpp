/*
 * Takes the server's messages about time, player and guild and writes them into the shared objects
 * that the client reads. Base info is copied field by field, while values and vars go to their own
 * stores, which merge them by key. Script calls are passed on to the player unread. Nothing
 * arrives here until HandleSyncMessages has bound the handlers.
 */
#include "state/sync.h"

#include "config/device/server_time.h"
#include "config/log/log_info.h"
#include "net/message_manager.h"
#include "net/messages/ids.pb.h"
#include "net/messages/state.pb.h"
#include "sdk/sdk_manager.h"
#include "state/guild.h"
#include "state/player.h"

namespace pelm {

static void PacketHandlerServerTimeSync(const Packet::ServerTimeSync& now) {
  // Both times become double, which holds whole numbers exactly up to 2^53.
  ServerTime::Init(static_cast<double>(now.time()), static_cast<double>(now.local_time()));
}

// Overwrites the four fields of the one player object. Values and vars come in messages of their
// own and stay as they are.
static void PacketHandlerPlayerBaseInfoSync(const Packet::PlayerBaseInfoSync& info) {
  Player& player = Player::Self();
  player.Id = info.id();
  player.Role = info.role();
  player.NickName = info.nickname();
  player.AutoGraph = info.autograph();
  LogInfo("【玩家】基础信息同步，角色ID = {0}，职业 = {1}, 昵称 = {2}，创建时间 = {3}", player.Id, player.Role,
          player.NickName, info.createtime());
  // Comes last because the platform's facts are read from the player: told earlier, it could see
  // the old id and nickname.
  SDKManager::Instance().OnPlyerLogin(info.createtime());
}

// The level isn't set here: the log line prints what the guild object already holds.
static void PacketHandlerGuildBaseInfoSync(const Packet::GuildBaseInfoSync& info) {
  Guild& guild = Guild::Self();
  guild.id = info.id();
  guild.name = info.name();
  guild.declaration = info.declaration();
  guild.joinlimit = info.joinlimit();
  guild.needapprove = info.needapprove();
  LogInfo("【公会】基础信息同步，公会ID = {0}，等级 = {1}, 昵称 = {2}", guild.id, guild.level, guild.name);
}

static void PacketHandlerPlayerValuesSync(const Packet::PlayerValuesSync& sync) {
  Player::Self().GetValues().OnValuesSync(sync);
}

static void PacketHandlerGuildValuesSync(const Packet::GuildValuesSync& sync) {
  Guild::Self().GetValues().OnValuesSync(sync);
}

static void PacketHandlerPlayerVarsSync(const Packet::PlayerVarsSync& sync) {
  // Entries are stored one by one, so a key that the message leaves out keeps its number, and of
  // two entries with the same key the later one stays.
  for (const auto& entry : sync.vars()) Player::Self().GetVars().OnSync(entry.key(), entry.value());
}

static void PacketHandlerGuildVarsSync(const Packet::GuildVarsSync& sync) {
  for (const auto& entry : sync.vars()) Guild::Self().GetVars().OnSync(entry.key(), entry.value());
}

static void PacketHandlerScriptCallNtf(const Packet::ScriptCallNtf& call) {
  Player::Self().OnRemoteScriptCall(call.buff());
}

// Binds one handler to each message id. The handler's parameter type has to be the message that
// the server sends under that id.
void HandleSyncMessages() {
  MessageManager& messages = MessageManager::Instance();
  messages.Handle(Packet::SERVERTIME_SYNC, PacketHandlerServerTimeSync);
  messages.Handle(Packet::PLAYER_BASEINFO_SYNC, PacketHandlerPlayerBaseInfoSync);
  messages.Handle(Packet::PLAYER_VALUES_SYNC, PacketHandlerPlayerValuesSync);
  messages.Handle(Packet::PLAYER_VARS_SYNC, PacketHandlerPlayerVarsSync);
  messages.Handle(Packet::GUILD_BASEINFO_SYNC, PacketHandlerGuildBaseInfoSync);
  messages.Handle(Packet::GUILD_VALUES_SYNC, PacketHandlerGuildValuesSync);
  messages.Handle(Packet::GUILD_VARS_SYNC, PacketHandlerGuildVarsSync);
  messages.Handle(Packet::SCRIPTCALL_NTF, PacketHandlerScriptCallNtf);
}

}  // namespace pelm
