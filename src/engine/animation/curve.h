#pragma once

#include <vector>

namespace engine {

class Value;
template <class T>
struct Convert;

/// What comes after the end. The numbers stand in scripts and templates.
enum class Wrap {
  Default = 0,  // as the clip says, and Once where it says nothing
  Once = 1,
  Loop = 2,
  Hold = 8,  // stays at the end and goes on playing
};

/// The place within so many seconds where one is after a time.
float Wrapped(float time, float length, Wrap wrap);

/// A number that changes over time, smoothly from key to key. Before the first and after the last it stays the same.
///
/// Files write the keys as [[time, value], [time, value, slope], [time, value, slope before, slope after]]. Without
/// slopes the curve runs smoothly through its points; two of them make a straight line.
class Curve {
 public:
  struct Key {
    float time = 0, value = 0;
    float slope_before = 0, slope_after = 0;  // units in a second
    bool operator==(const Key&) const = default;
  };
  std::vector<Key> keys;  // in the order of time

  float At(float time) const;
  float Length() const { return keys.empty() ? 0 : keys.back().time; }
  float Farthest() const;  // no value is farther from 0
};

template <>
struct Convert<Curve> {
  static bool From(const Value& value, Curve& to);
  static Value To(const Curve& from);
};

}  // namespace engine
