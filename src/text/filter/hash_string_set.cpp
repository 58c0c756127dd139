/*
 * A hash set whose entries lie in one vector and are chained by index, the newest first. Indices
 * stay valid when the vector moves its entries.
 */
#include "text/filter/hash_string_set.h"

#include "text/filter/filter_prime_table.h"

namespace pelm {

uint32_t HashStringSet::Hash(std::u16string_view word) {
  uint32_t hash = kNoHash;
  for (char16_t unit : word) hash = Extend(hash, unit);
  return hash;
}

// The hash must be the one that Hash gives for this word, or a stored word is missed.
bool HashStringSet::Contains(std::u16string_view word, uint32_t hash) const {
  if (table_.empty()) return false;
  for (int32_t i = table_[hash % table_.size()]; i >= 0; i = entries_[i].next) {
    if (entries_[i].hash == hash && entries_[i].word == word) return true;
  }
  return false;
}

void HashStringSet::Add(std::u16string word) {
  const uint32_t hash = Hash(word);
  if (Contains(word, hash)) return;
  // Grows before a place is chosen, as that depends on the table's size. The sizes run 3, 7, 17.
  if (entries_.size() == table_.size()) Grow();
  int32_t& first = table_[hash % table_.size()];
  entries_.push_back({std::move(word), hash, first});
  first = static_cast<int32_t>(entries_.size()) - 1;
}

void HashStringSet::Grow() {
  table_.assign(FilterPrimeTable::NextPrime(static_cast<int32_t>(entries_.size() * 2)), -1);
  // Relinks each entry by its stored hash, without reading the words again.
  for (size_t i = 0; i < entries_.size(); ++i) {
    int32_t& first = table_[entries_[i].hash % table_.size()];
    entries_[i].next = first;
    first = static_cast<int32_t>(i);
  }
}

}  // namespace pelm
