#pragma once

#include <cstdint>

namespace pelm {

/// Sizes for the tables of a HashStringSet.
class FilterPrimeTable {
 public:
  static int32_t NextPrime(int32_t minimum);
  static bool IsPrimeNumber(int32_t number);  // of those above 1
};

}  // namespace pelm
