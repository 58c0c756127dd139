/*
 * Looks for forbidden words at each place of a text, with cheap tests before costly ones. AddKey
 * notes a word's first two units, its length and the word itself; Search asks in that order, and
 * the word set has the last say. HasBadWord stops at the first hit, Replace goes through all.
 */
#include "text/filter/fast_filter.h"

#include <algorithm>

#include "engine/data/format.h"
#include "engine/type/type.h"

namespace pelm {

void FastFilter::AddKey(std::u16string word) {
  if (word.empty()) throw engine::BadValue("a forbidden word is empty");
  if (word.size() > kLongest) throw engine::BadValue(engine::Format("参数最大{0}个字符", kLongest));
  if (word.size() == 1)
    has_single_ = true;
  else
    pairs_.set(Pair(word[0], word[1]));
  // "abc" sets bit 2 for 'a'. A word of 16 units takes the top bit of the uint16_t, so a larger
  // kLongest needs a wider type.
  lengths_[word[0]] |= 1 << (word.size() - 1);
  words_.Add(std::move(word));
}

/// Calls `found` with the place and length of each word, until it returns false.
template <class Found>
void FastFilter::Search(std::u16string_view text, Found found) const {
  for (size_t begin = 0; begin < text.size(); ++begin) {
    // The last unit has no partner, so only a word of one unit can begin there.
    const bool may_begin = begin + 1 < text.size() && pairs_[Pair(text[begin], text[begin + 1])];
    if (!may_begin && !has_single_) continue;
    const uint16_t lengths = lengths_[text[begin]];
    uint32_t hash = HashStringSet::kNoHash;
    // Ends once no longer word begins with this unit. The hash is extended even at lengths without
    // a word, since the next length builds on it.
    for (size_t length = 1; lengths >> (length - 1) && begin + length <= text.size(); ++length) {
      hash = HashStringSet::Extend(hash, text[begin + length - 1]);
      const bool may_be_word = lengths >> (length - 1) & 1;
      if (may_be_word && words_.Contains(text.substr(begin, length), hash) && !found(begin, length)) return;
    }
  }
}

bool FastFilter::HasBadWord(std::u16string_view text) const {
  bool has = false;
  Search(text, [&](size_t, size_t) {
    has = true;
    return false;
  });
  return has;
}

std::u16string FastFilter::Replace(std::u16string_view text, char16_t mask) const {
  std::u16string masked(text);
  // Matches come from the unmasked text, so overlapping words are both covered: with "ab" and
  // "bc", "abc" is masked whole.
  Search(text, [&](size_t begin, size_t length) {
    std::fill_n(masked.begin() + begin, length, mask);
    return true;
  });
  return masked;
}

}  // namespace pelm
