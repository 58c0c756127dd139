/*
 * Picks table sizes: the smallest listed size that is large enough or, beyond the list, the next
 * odd number that passes trial division.
 */
#include "text/filter/filter_prime_table.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>

namespace pelm {

static constexpr int32_t kPrimeSizes[] = {
    3,      7,       11,      17,      23,      29,      37,      47,      59,      71,      89,      107,
    131,    163,     197,     239,     293,     353,     431,     521,     631,     761,     919,     1103,
    1327,   1597,    1931,    2333,    2801,    3371,    4049,    4861,    5839,    7013,    8419,    10103,
    12143,  14591,   17519,   21023,   25229,   30293,   36353,   43627,   52361,   62851,   75431,   90523,
    108631, 130363,  156437,  187751,  225307,  270371,  324449,  389357,  467237,  560689,  672827,  807403,
    968897, 1162687, 1395263, 1674319, 2009191, 2411033, 2893249, 3471899, 4166287, 4999559, 5999471, 7199369};

int32_t FilterPrimeTable::NextPrime(int32_t minimum) {
  // The list must stay sorted for this binary search. A minimum of 7 gives 7, one of 8 gives 11.
  const auto* known = std::ranges::lower_bound(kPrimeSizes, minimum);
  if (known != std::end(kPrimeSizes)) return *known;
  // Setting the lowest bit makes the start odd, and steps of 2 keep it so. The 64-bit counter can
  // pass the int32_t range without overflowing.
  for (int64_t number = minimum | 1; number < std::numeric_limits<int32_t>::max(); number += 2) {
    if (IsPrimeNumber(static_cast<int32_t>(number))) return static_cast<int32_t>(number);
  }
  return minimum;
}

bool FilterPrimeTable::IsPrimeNumber(int32_t number) {
  if (number % 2 == 0) return number == 2;
  const auto limit = static_cast<int32_t>(std::sqrt(number));
  // A composite number has a divisor no greater than its root: for 35 the limit is 5, which
  // divides it; for 37 it is 6, and neither 3 nor 5 does.
  for (int32_t divisor = 3; divisor <= limit; divisor += 2) {
    if (number % divisor == 0) return false;
  }
  return true;
}

}  // namespace pelm
