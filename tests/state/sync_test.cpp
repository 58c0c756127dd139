/*
 * Feeds serialized messages to the message manager, as if the server had sent them, and checks
 * what reaches the records and the scripts. Values are taken over one at a time with a call to Lua
 * for a change, other messages fill in records, and the last test derives the server's time from a
 * clock that stands still.
 */
#include <gmock/gmock.h>

#include "config/device/server_time.h"
#include "engine/type/convert.h"
#include "net/message_manager.h"
#include "net/messages/ids.pb.h"
#include "net/messages/state.pb.h"
#include "state/guild.h"
#include "state/player.h"
#include "tests/support/script_world.h"

namespace {

using engine::The;
using pelm::Guild;
using pelm::Player;
using pelm::ServerTime;

class Sync : public tests::ScriptWorld {
 protected:
  static void Say(uint16_t id, const google::protobuf::Message& message) {
    pelm::MessageManager::Instance().Process(id, message.SerializeAsString());
  }

  // Keeps the order of the pairs and allows a key twice, which the first test relies on.
  static Packet::PlayerValuesSync Values(int source, std::vector<std::pair<uint32_t, int64_t>> values) {
    Packet::PlayerValuesSync sync;
    sync.set_source(source);
    for (const auto& [key, value] : values) {
      auto* entry = sync.add_values();
      entry->set_key(key);
      entry->set_value(value);
    }
    return sync;
  }
};

TEST_F(Sync, ScriptsHearOfEachValueThatChangesBeforeTheNext) {
  scripts.DoString(
      "heard = '' me = LuaFramework.LuaHelper.GetMe()"
      "Player = { OnValueChange = function(player, key, change, source)"
      "  heard = heard .. key .. ':' .. change .. '/' .. source .. ' ' .. player:GetValue(41) .. ', ' end }");
  Say(Packet::PLAYER_VALUES_SYNC, Values(-1, {{40, 9}}));
  // Key 40 goes from 9 to 10 and then to 12, so the changes are 1 and 2, and during both calls key
  // 41 still reads 0. Key 42 stays at 0 and the last 12 changes nothing, so neither is heard. The
  // first message, with source -1, isn't heard at all.
  Say(Packet::PLAYER_VALUES_SYNC, Values(3, {{40, 10}, {40, 12}, {41, 7}, {42, 0}, {40, 12}}));
  EXPECT_EQ(Run("return heard").As<std::string>(), "40:1/3 0, 40:2/3 0, 41:7/3 7, ");
  EXPECT_EQ(Player::Self().GetValues().GetValue(40), 12);
}

TEST_F(Sync, DifferencesOfAGuildsValuesAreExactAndWrap) {
  scripts.DoString("Guild = { OnValueChange = function(guild, key, change) difference = change end }");
  Packet::GuildValuesSync sync;
  auto* entry = sync.add_values();
  entry->set_key(1);
  // The first difference is 2 to the 53rd plus 1, which a double would round. The second, from
  // there down to the lowest number, doesn't fit into 64 signed bits, so it is worked out
  // unsigned, where wrapping is defined.
  for (int64_t value : {(int64_t{1} << 53) + 1, std::numeric_limits<int64_t>::min()}) {
    const int64_t before = Guild::Self().GetValues().GetValue(1);
    entry->set_value(value);
    Say(Packet::GUILD_VALUES_SYNC, sync);
    EXPECT_EQ(Run("return difference").As<uint64_t>(), static_cast<uint64_t>(value) - static_cast<uint64_t>(before));
  }
}

TEST_F(Sync, RecordsAndVariablesAreWhatTheServerSays) {
  // The message below leaves out the guild id, and a field that isn't sent must not overwrite this
  // 8.
  Player::Self().GuildId = 8;
  Packet::PlayerBaseInfoSync player;
  player.set_id(7);
  player.set_nickname("Ada");
  Say(Packet::PLAYER_BASEINFO_SYNC, player);
  Packet::GuildBaseInfoSync guild;
  guild.set_name("Harbour");
  guild.set_flag(3);
  Say(Packet::GUILD_BASEINFO_SYNC, guild);
  Packet::PlayerVarsSync vars;
  // The key holds 3 in its upper half and 9 in its lower half, which scripts ask for as GetVar(3,
  // 9).
  vars.add_vars()->set_key((uint64_t{3} << 32) + 9);
  vars.mutable_vars(0)->set_value(5);
  Say(Packet::PLAYER_VARS_SYNC, vars);

  EXPECT_EQ(Player::Self().NickName, "Ada");
  EXPECT_EQ(Player::Self().GuildId, 8u);
  EXPECT_EQ(Guild::Self().name, "Harbour");
  // The flag was sent as 3 but isn't taken over into the record.
  EXPECT_EQ(Guild::Self().flag, 0);
  EXPECT_EQ(Run("return LuaFramework.LuaHelper.GetMe():GetVar(3, 9)").As<int>(), 5);
}

TEST_F(Sync, CallsOfTheServersScriptsArriveByteForByte) {
  scripts.DoString("Rpc = { OnCallScript = function(bytes) call = bytes end }");
  Packet::ScriptCallNtf call;
  // The length is given because the text has a zero byte in it, at which a plain literal would
  // end.
  call.set_buff(std::string("a\0b", 3));
  Say(Packet::SCRIPTCALL_NTF, call);
  EXPECT_EQ(Run("return call").As<std::string>(), std::string("a\0b", 3));
}

/// A wall clock that stands still.
class StoppedClock : public engine::Clock {
  // This is 1000.4 milliseconds; the odd 0.4 shows where fractions are cut off.
  Moment Now() const override { return Moment(std::chrono::microseconds(1'000'400)); }
  int LocalOffset(Moment) const override { return 0; }
};

TEST_F(Sync, TheServersTimeIsWholeMillisecondsFromOursAndNeverNonsense) {
  engine::Replaced<engine::Clock, StoppedClock> clock;
  // Before the server has told its time, our own clock counts, cut to whole milliseconds.
  EXPECT_EQ(ServerTime::GetCurTime(), 1000u);
  const struct {
    int64_t time;
    uint64_t now;
  } rows[] = {{6000, 5999}, {1001, 1000}, {-5, 0}, {std::numeric_limits<int64_t>::max(), 9'000'000'000'001'000}};
  for (const auto& row : rows) {
    Packet::ServerTimeSync sync;
    sync.set_time(row.time);
    sync.set_local_time(row.time);
    Say(Packet::SERVERTIME_SYNC, sync);
    EXPECT_EQ(ServerTime::GetCurTime(), row.now) << row.time;
    EXPECT_EQ(ServerTime::GetCurLocalTime(), row.now) << row.time;
  }
}

}  // namespace
