#pragma once

#include <cstdint>
#include <unordered_map>

namespace pelm {

/// Numbers that the server keeps about a player or a guild, by key. One that it hasn't told is 0.
class SyncedNumbers {
 public:
  int64_t Get(uint64_t key) const {
    auto found = numbers_.find(key);
    return found == numbers_.end() ? 0 : found->second;
  }
  void Set(uint64_t key, int64_t number) { numbers_[key] = number; }
  void Clear() { numbers_.clear(); }

  /// The key of a number that has a kind as well.
  static uint64_t Key(uint32_t kind, uint32_t id) { return uint64_t{kind} << 32 | id; }

 private:
  std::unordered_map<uint64_t, int64_t> numbers_;
};

}  // namespace pelm
