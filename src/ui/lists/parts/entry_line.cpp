/*
 * Finds entries by binary search, which relies on starts_ never decreasing.
 */
#include "ui/lists/parts/entry_line.h"

#include <algorithm>

namespace pelm {

int EntryLine::CountUpTo(double place) const {
  // With starts 0, 10, 20, 30, place 20 gives 2.
  return static_cast<int>(std::upper_bound(starts_.begin() + 1, starts_.end(), place) - starts_.begin()) - 1;
}

int EntryLine::CountCovering(int first, double length) const {
  const auto from = starts_.begin() + first;
  // With those starts, first 1 and length 15 give 2.
  return static_cast<int>(std::lower_bound(from, starts_.end() - 1, *from + length) - from);
}

}  // namespace pelm
