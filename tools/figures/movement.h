#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/math/math.h"

namespace figures {

/// Where the bones are at a moment: their turns in degrees, and places of those that also move.
struct Bones {
  std::map<std::string, engine::Vector3> turns;   // by the path from the figure
  std::map<std::string, engine::Vector3> places;  // within the parent
};

/// A movement as a file: as few keys as it needs to look the same.
std::string WriteClip(const std::function<Bones(float time)>& movement, float seconds, const std::string& wrap);

/// Values that lead smoothly from one to the next, for a pose that is a plain struct of floats.
template <class Pose>
class Sequence {
 public:
  struct Key {
    float time;
    Pose pose;
  };
  Sequence(std::vector<Key> keys) : keys_(std::move(keys)) {}

  Pose operator()(float time) const {
    size_t next = 0;
    while (next < keys_.size() && keys_[next].time <= time) ++next;
    if (next == 0) return keys_.front().pose;
    if (next == keys_.size()) return keys_.back().pose;
    const Key &from = keys_[next - 1], &to = keys_[next];
    const float length = to.time - from.time, t = (time - from.time) / length;
    Pose pose;
    for (size_t i = 0; i < sizeof(Pose) / sizeof(float); ++i) {
      const float a = At(from.pose, i), b = At(to.pose, i);
      const float slope_a = Slope(next - 1, i) * length, slope_b = Slope(next, i) * length;
      const float t2 = t * t, t3 = t2 * t;
      At(pose, i) =
          (2 * t3 - 3 * t2 + 1) * a + (t3 - 2 * t2 + t) * slope_a + (3 * t2 - 2 * t3) * b + (t3 - t2) * slope_b;
    }
    return pose;
  }

 private:
  static float& At(Pose& pose, size_t i) { return reinterpret_cast<float*>(&pose)[i]; }
  static float At(const Pose& pose, size_t i) { return reinterpret_cast<const float*>(&pose)[i]; }

  /// Level at turning points, so that nothing swings beyond a key.
  float Slope(size_t key, size_t i) const {
    if (key == 0 || key + 1 == keys_.size()) return 0;
    const Key &before = keys_[key - 1], &here = keys_[key], &after = keys_[key + 1];
    const float in = (At(here.pose, i) - At(before.pose, i)) / (here.time - before.time);
    const float out = (At(after.pose, i) - At(here.pose, i)) / (after.time - here.time);
    return in * out <= 0 ? 0 : 2 * in * out / (in + out);
  }

  std::vector<Key> keys_;
};

}  // namespace figures
