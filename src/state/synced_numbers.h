#pragma once

#include <cstdint>
#include <unordered_map>

namespace Packet {
class GuildValuesSync;
class PlayerValuesSync;
}  // namespace Packet

/// Numbers that the server keeps about a player and a guild, by key. One that it hasn't told is 0.
namespace pelm {

class Guild;
class Player;

/// What the values of both have in common.
class SyncedValues {
 public:
  void Init() { values_.clear(); }  // forgets all
  int64_t GetValue(uint32_t key) const;

 protected:
  /// Tells of each change before the next one is made, unless the server wants it quiet.
  template <class Sync, class Tell>
  void Store(const Sync& sync, Tell tell);

 private:
  std::unordered_map<uint32_t, int64_t> values_;
};

/// Level, money and the like. The scripts and the platform hear of each change.
class PlayerValues : public SyncedValues {
 public:
  explicit PlayerValues(Player& player) : player_(player) {}
  void OnValuesSync(const Packet::PlayerValuesSync& sync);

 private:
  Player& player_;
};

/// The same for a guild. Only the scripts hear of changes.
class GuildValues : public SyncedValues {
 public:
  explicit GuildValues(Guild& guild) : guild_(guild) {}
  void OnValuesSync(const Packet::GuildValuesSync& sync);

 private:
  Guild& guild_;
};

/// Numbers for the scripts alone, which ask for them by both halves of the key. Nobody hears of changes.
class PlayerVars {
 public:
  void Init() { vars_.clear(); }  // forgets all
  void Clear() { Init(); }
  int64_t GetVar(uint32_t high, uint32_t low) const;
  void OnSync(uint64_t key, int64_t value) { vars_[key] = value; }

 private:
  std::unordered_map<uint64_t, int64_t> vars_;
};

using GuildVars = PlayerVars;

}  // namespace pelm
