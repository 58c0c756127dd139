#include "state/sync.h"

#include "config/device/server_time.h"
#include "config/log/log_info.h"
#include "engine/type/convert.h"
#include "net/message_manager.h"
#include "net/messages/ids.pb.h"
#include "net/messages/state.pb.h"
#include "script/host/call_method.h"
#include "sdk/sdk_manager.h"
#include "state/guild.h"
#include "state/lua_guild.h"
#include "state/lua_player.h"
#include "state/player.h"

namespace pelm {

using engine::ToValue;

static void PacketHandlerServerTimeSync(const Packet::ServerTimeSync& now) {
  ServerTime::Init(static_cast<double>(now.time()), static_cast<double>(now.local_time()));
}

static void PacketHandlerPlayerBaseInfoSync(const Packet::PlayerBaseInfoSync& info) {
  Player& player = Player::Self();
  player.Id = info.id();
  player.Role = info.role();
  player.NickName = info.nickname();
  player.AutoGraph = info.autograph();
  LogInfo("【玩家】基础信息同步，角色ID = {0}，职业 = {1}, 昵称 = {2}，创建时间 = {3}", player.Id, player.Role,
          player.NickName, info.createtime());
  SDKManager::Instance().OnPlyerLogin(info.createtime());
}

static void PacketHandlerGuildBaseInfoSync(const Packet::GuildBaseInfoSync& info) {
  Guild& guild = Guild::Self();
  guild.id = info.id();
  guild.name = info.name();
  guild.declaration = info.declaration();
  guild.joinlimit = info.joinlimit();
  guild.needapprove = info.needapprove();
  LogInfo("【公会】基础信息同步，公会ID = {0}，等级 = {1}, 昵称 = {2}", guild.id, guild.level, guild.name);
}

/// Tells of each change before the next one is made, unless the server wants it quiet.
template <class Sync, class Tell>
static void Store(SyncedNumbers& numbers, const Sync& sync, Tell tell) {
  for (const auto& entry : sync.values()) {
    const int64_t before = numbers.Get(entry.key());
    numbers.Set(entry.key(), entry.value());
    const auto change = static_cast<int64_t>(static_cast<uint64_t>(entry.value()) - static_cast<uint64_t>(before));
    if (change != 0 && sync.source() >= 0) tell(entry.key(), change);
  }
}

static void PacketHandlerPlayerValuesSync(const Packet::PlayerValuesSync& sync) {
  Player& player = Player::Self();
  Store(player.values, sync, [&](uint32_t key, int64_t change) {
    CallMethod("Player", "OnValueChange",
               {&player.GetLua(), ToValue(key), static_cast<double>(change), ToValue(sync.source())});
    SDKManager::Instance().OnValueChanged(key, change, sync.source());
  });
}

static void PacketHandlerGuildValuesSync(const Packet::GuildValuesSync& sync) {
  Guild& guild = Guild::Self();
  Store(guild.values, sync, [&](uint32_t key, int64_t change) {
    CallMethod("Guild", "OnValueChange", {&guild.GetLua(), ToValue(key), ToValue(change), ToValue(sync.source())});
  });
}

static void PacketHandlerPlayerVarsSync(const Packet::PlayerVarsSync& sync) {
  for (const auto& entry : sync.vars()) Player::Self().vars.Set(entry.key(), entry.value());
}

static void PacketHandlerGuildVarsSync(const Packet::GuildVarsSync& sync) {
  for (const auto& entry : sync.vars()) Guild::Self().vars.Set(entry.key(), entry.value());
}

static void PacketHandlerScriptCallNtf(const Packet::ScriptCallNtf& call) {
  Player::Self().OnRemoteScriptCall(call.buff());
}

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
