#pragma once

#include <optional>

namespace pelm {

/// How far something has come on its way to a goal, from 0 to 1, when it takes so long there, stays, and takes so long
/// back. Empty where it is to stay as it is.
inline std::optional<float> ThereAndBack(float elapsed, float length, float there, float back) {
  const float turn = length - back;
  if (there != 0 && elapsed <= there) return elapsed / there;
  if (there < elapsed && elapsed < turn) return 1;
  if (back != 0 && elapsed > turn) return elapsed < length ? 1 - (elapsed - turn) / back : 0;
  return {};
}

}  // namespace pelm
