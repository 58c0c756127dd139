/*
 * Connects the player and guild state to the rest of the client: script classes, message handlers,
 * and the facts that the SDK manager asks for.
 */
#include "state/register.h"

#include "config/device/server_time.h"
#include "engine/type/type_of.h"
#include "sdk/sdk_manager.h"
#include "state/lua_guild.h"
#include "state/lua_player.h"
#include "state/player.h"
#include "state/sync.h"

namespace pelm {

// Server time is divided by 1000 and cut to a whole number: 12999 gives 12.
static PlayerFacts FactsForThePlatform() {
  Player& player = Player::Self();
  return {.id = player.Id,
          .nickname = player.NickName,
          .level = player.GetValues().GetValue(PLAYER_VALUE_LEVEL),
          .vip_level = player.GetValues().GetValue(PLAYER_VALUE_VIP_LEVEL),
          .balance = player.GetValues().GetValue(PLAYER_VALUE_DIAMOND),
          .power = player.GetValues().GetValue(PLAYER_VALUE_FIGHTPOWER),
          .server_time = static_cast<int64_t>(ServerTime::GetCurTime() / 1000)};
}

void RegisterState() {
  engine::Type::Register<LuaPlayer, LuaGuild>();
  HandleSyncMessages();
  // The function itself is stored, not a result, so each call reads the player's values of that
  // moment.
  SDKManager::player = FactsForThePlatform;
}

}  // namespace pelm
