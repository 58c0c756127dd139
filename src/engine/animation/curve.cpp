/*
 * Evaluates curves of keys as cubic pieces and converts them from and to lists of numbers. Reading
 * insists that key times strictly rise, because evaluation searches the keys by time and divides
 * by the gap between two of them.
 */
#include "engine/animation/curve.h"

#include <algorithm>
#include <cmath>

#include "engine/type/type_of.h"

namespace engine {

float Wrapped(float time, float length, Wrap wrap) {
  if (length <= 0) return 0;
  if (wrap != Wrap::Loop) return std::clamp(time, 0.0f, length);
  float rest = std::fmod(time, length);
  // fmod keeps the sign of the time: with a length of 2, -0.5 stays -0.5 and becomes 1.5 here.
  return rest < 0 ? rest + length : rest;
}

float Curve::At(float time) const {
  if (keys.empty()) return 0;
  // Finds the first key later than the time, so a time exactly on a key begins the piece after it,
  // with t = 0.
  auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
  if (next == keys.begin()) return next->value;
  const Key& from = next[-1];
  if (next == keys.end()) return from.value;
  float length = next->time - from.time;
  float t = (time - from.time) / length, t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * length * from.slope_after +
         (3 * t2 - 2 * t3) * next->value + (t3 - t2) * length * next->slope_before;
}

float Curve::Farthest() const {
  float farthest = 0;
  auto add = [&](float value) { farthest = std::max(farthest, std::abs(value)); };
  for (size_t i = 0; i < keys.size(); ++i) {
    add(keys[i].value);
    if (i == 0) continue;
    const Key &from = keys[i - 1], &to = keys[i];
    // The result can lie beyond the real peak: from 0 to 0 in one second with slopes 3 and -3 it
    // gives 1, while the curve reaches 0.75.
    const float third = (to.time - from.time) / 3;  // it stays between these, the control points of a Bézier curve
    add(from.value + third * from.slope_after);
    add(to.value - third * to.slope_before);
  }
  return farthest;
}

bool Convert<Curve>::From(const Value& value, Curve& to) {
  std::vector<std::vector<float>> rows;
  if (!Convert<decltype(rows)>::From(value, rows)) return false;
  to.keys.clear();
  for (const std::vector<float>& row : rows) {
    if (row.size() < 2 || row.size() > 4) return ConversionError::Of(value, "list of two to four numbers for each key");
    if (!to.keys.empty() && !(to.keys.back().time < row[0])) return ConversionError::Of(value, "list in order of time");
    // With three numbers row.back() is row[2], so one slope serves both sides.
    to.keys.push_back({row[0], row[1], row.size() > 2 ? row[2] : 0, row.size() > 2 ? row.back() : 0});
  }
  for (size_t i = 0; i < rows.size(); ++i) {  // those without a slope run from their neighbour to their neighbour
    if (rows[i].size() > 2 || rows.size() < 2) continue;
    // At either end the key stands in for its missing neighbour: (0, 0), (1, 2), (2, 2) get the
    // slopes 2, 1 and 0. A lone key was skipped above, as it would divide 0 by 0.
    const Curve::Key& before = to.keys[i > 0 ? i - 1 : i];
    const Curve::Key& after = to.keys[std::min(i + 1, rows.size() - 1)];
    to.keys[i].slope_before = to.keys[i].slope_after = (after.value - before.value) / (after.time - before.time);
  }
  return true;
}

Value Convert<Curve>::To(const Curve& from) {
  std::vector<std::vector<float>> rows;
  for (const Curve::Key& key : from.keys) rows.push_back({key.time, key.value, key.slope_before, key.slope_after});
  return ToValue(rows);
}

}  // namespace engine
