/*
 * Fills the records of the player and the guild from C++ and reads them back through the objects
 * that scripts hold. The numbers are chosen so large that a detour through floating point or a
 * signed type would change them.
 */
#include "net/messages/state.pb.h"
#include "state/guild.h"
#include "state/player.h"
#include "tests/support/script_world.h"

namespace {

class Records : public tests::ScriptWorld {};

// Works for the player's and the guild's message alike, as both have the same list of keys and
// values.
template <class Sync>
Sync OneValue(uint32_t key, int64_t value) {
  Sync sync;
  auto* entry = sync.add_values();
  entry->set_key(key);
  entry->set_value(value);
  return sync;
}

TEST_F(Records, ScriptsSeeThePlayerAndTheGuild) {
  pelm::Player& player = pelm::Player::Self();
  // 2 to the 60th plus 1 can't be held exactly by a double. The key of a variable packs two
  // numbers, the first in the upper 32 bits, which scripts pass apart as GetVar(1, 2).
  player.Id = (uint64_t{1} << 60) + 1;
  player.GetVars().OnSync((uint64_t{1} << 32) + 2, 7);
  player.GetValues().OnValuesSync(OneValue<Packet::PlayerValuesSync>(5, int64_t{-1} << 60));
  pelm::Guild::Self().GetValues().OnValuesSync(OneValue<Packet::GuildValuesSync>(3, 9));
  scripts.DoString("me = LuaFramework.LuaHelper.GetMe() guild = LuaFramework.LuaHelper.GetMyGuild()");

  // The rows build on one another and must keep their order. The guild is none until the player
  // has a guild id. The large id is above the signed 64-bit range, and by the last row the guild's
  // value reads 0 while its name has stayed.
  const struct {
    const char *script, *result;
  } rows[] = {
      {"return me.Id == 1152921504606846977LL", "True"},
      {"return me:GetVar(1, 2)", "7"},
      {"return me:GetValue(5)", "-1152921504606846976"},
      {"return me:GetValue(6)", "0"},
      {"return me:GetMyGuild()", "none"},
      {"me:SetGuildId(12ULL) guild:SetName('Harbour') return me:GetMyGuild() == guild", "True"},
      {"return guild.Name .. guild:GetValue(3)", "\"Harbour9\""},
      {"return guild.GetDeclaration or me.NickName or me.AutoGraph", "none"},  // until the server says them
      {"me:SetGuildId(9223372036854775813ULL) return tostring(me.GuildId)", "\"9223372036854775813ULL\""},
      {"me:SetGuildId(0) return guild.Name .. guild:GetValue(3)", "\"Harbour0\""},
  };
  for (const auto& row : rows) EXPECT_EQ(Run(row.script).ToText(), row.result) << row.script;
  // Init empties the same record, so the script's old object me stays usable and both numbers read
  // 0.
  player.Init();  // somebody else logs in
  EXPECT_EQ(Run("return me:GetVar(1, 2) + me:GetValue(5)").ToText(), "0");
}

}  // namespace
