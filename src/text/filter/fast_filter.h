#pragma once

#include <array>
#include <bitset>
#include <string>
#include <string_view>

#include "text/filter/hash_string_set.h"

namespace pelm {

/// Finds words in texts, in about the same time for a hundred words as for ten thousand. It counts in UTF-16 code
/// units. It is large: keep it on the heap.
class FastFilter {
 public:
  static constexpr size_t kLongest = 16;

  void AddKey(std::u16string word);  // throws BadValue if it is empty or too long
  bool HasBadWord(std::u16string_view text) const;
  /// The text with every unit of every word found covered by the mask.
  std::u16string Replace(std::u16string_view text, char16_t mask) const;

 private:
  template <class Found>
  void Search(std::u16string_view text, Found found) const;
  static size_t Pair(char16_t first, char16_t second) { return ((first * 31421u) ^ second) % kPairs; }

  static constexpr size_t kPairs = 1 << 21;
  std::bitset<kPairs> pairs_;              // the first two units of words: few places of a text have such a pair
  std::array<uint16_t, 65536> lengths_{};  // of the words that begin with a unit, one bit for each
  bool has_single_ = false;                // words of one unit
  HashStringSet words_;
};

}  // namespace pelm
