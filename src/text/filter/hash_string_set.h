#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace pelm {

/// Words, found by a hash that grows with each of their characters: a search for longer and longer parts of a text
/// needn't start anew.
class HashStringSet {
 public:
  static constexpr uint32_t kNoHash = 2166136261u;
  static uint32_t Extend(uint32_t hash, char16_t unit) { return (hash ^ unit) * 16777619u; }
  static uint32_t Hash(std::u16string_view word);

  void Add(std::u16string word);
  bool Contains(std::u16string_view word) const { return Contains(word, Hash(word)); }
  bool Contains(std::u16string_view word, uint32_t hash) const;

 private:
  struct Entry {
    std::u16string word;
    uint32_t hash;
    int32_t next;  // with the same place in the table; -1 at the end
  };

  void Grow();

  std::vector<int32_t> table_;  // the first entry of each place, or -1
  std::vector<Entry> entries_;
};

}  // namespace pelm
