/*
 * Stores the server's numbers by key and reports how much each one changed. Both kinds of values
 * share Store, which does the comparing, and differ only in whom they tell. Vars are merely looked
 * up.
 */
#include "state/synced_numbers.h"

#include "engine/type/convert.h"
#include "net/messages/state.pb.h"
#include "script/host/call_method.h"
#include "sdk/sdk_manager.h"
#include "state/guild.h"
#include "state/lua_guild.h"
#include "state/lua_player.h"
#include "state/player.h"

namespace pelm {

using engine::ToValue;

// Uses find instead of [], so that asking for an unknown key doesn't add an entry.
static int64_t NumberOf(const auto& numbers, auto key) {
  const auto found = numbers.find(key);
  return found == numbers.end() ? 0 : found->second;
}

int64_t SyncedValues::GetValue(uint32_t key) const { return NumberOf(values_, key); }

template <class Sync, class Tell>
void SyncedValues::Store(const Sync& sync, Tell tell) {
  for (const auto& entry : sync.values()) {
    // The new number is in place before anyone is told, so a listener that calls GetValue sees it.
    // A new key starts at 0: a first value of 50 counts as a change of 50.
    const int64_t before = std::exchange(values_[entry.key()], entry.value());
    // Subtracts as unsigned, because signed overflow would be undefined. From 8 to 5 still gives
    // -3.
    const auto change = static_cast<int64_t>(static_cast<uint64_t>(entry.value()) - static_cast<uint64_t>(before));
    // A negative source stores the number silently.
    if (change != 0 && sync.source() >= 0) tell(entry.key(), change);
  }
}

void PlayerValues::OnValuesSync(const Packet::PlayerValuesSync& sync) {
  Store(sync, [&](uint32_t key, int64_t change) {
    CallMethod("Player", "OnValueChange",
               {&player_.GetLua(), ToValue(key), static_cast<double>(change), ToValue(sync.source())});
    SDKManager::Instance().OnValueChanged(key, change, sync.source());
  });
}

void GuildValues::OnValuesSync(const Packet::GuildValuesSync& sync) {
  Store(sync, [&](uint32_t key, int64_t change) {
    CallMethod("Guild", "OnValueChange", {&guild_.GetLua(), ToValue(key), ToValue(change), ToValue(sync.source())});
  });
}

// Joins the halves into one key: high 1 and low 2 give 4294967298. Without the widening, the shift
// by 32 would be undefined.
int64_t PlayerVars::GetVar(uint32_t high, uint32_t low) const { return NumberOf(vars_, uint64_t{high} << 32 | low); }

}  // namespace pelm
