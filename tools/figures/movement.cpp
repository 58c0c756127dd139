/*
 * Turns a movement, given as a function of time, into the text of a clip with few keys. WriteClip
 * samples the bones at even steps and sorts the numbers by bone path and property, such as
 * "rotation.x". A Track then reduces each row of samples to keys that Between can join within a
 * tolerance, and WriteClip writes these keys out as curves.
 */
#include "tools/figures/movement.h"

#include <cmath>
#include <set>

#include "tools/figures/sculpture.h"

namespace figures {

namespace {

struct Key {
  float time, value, slope;
};

/// The clip's own way from key to key.
float Between(const Key& from, const Key& to, float time) {
  // The two times must differ. Slopes are per second, so they are multiplied by the gap's length
  // to fit t, which runs from 0 to 1.
  const float length = to.time - from.time, t = (time - from.time) / length, t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * length * from.slope + (3 * t2 - 2 * t3) * to.value +
         (t3 - t2) * length * to.slope;
}

/// One number of a movement, and the keys that follow it closely enough.
class Track {
 public:
  Track(std::vector<float> samples, float step, float tolerance)
      : samples_(std::move(samples)), step_(step), tolerance_(tolerance) {}

  std::vector<Key> Keys() const {
    // Both ends are keys in any case. At least two samples are needed, or At divides by zero;
    // WriteClip gives three or more.
    std::set<size_t> places{0, samples_.size() - 1};
    while (Refine(places)) {
    }
    std::vector<Key> keys;
    for (size_t place : places) keys.push_back(At(place));
    const auto [least, most] = std::ranges::minmax(samples_);
    if (most - least < tolerance_) keys.resize(1);
    return keys;
  }

 private:
  Key At(size_t place) const {
    // Place 5 takes its slope from samples 4 and 6 over two steps; place 0 has no sample before it
    // and uses 0 and 1 over one step.
    const size_t before = place > 0 ? place - 1 : place, after = std::min(place + 1, samples_.size() - 1);
    return {place * step_, samples_[place], (samples_[after] - samples_[before]) / ((after - before) * step_)};
  }

  /// Adds a key where the way between two others is farthest off.
  bool Refine(std::set<size_t>& places) const {
    bool has_added = false;
    std::vector<size_t> known(places.begin(), places.end());
    for (size_t i = 1; i < known.size(); ++i) {
      const Key from = At(known[i - 1]), to = At(known[i]);
      size_t worst = 0;
      // Starting at the tolerance lets smaller errors pass. In `worst`, 0 can mean "none", since
      // place 0 is already a key.
      float off = tolerance_;
      for (size_t place = known[i - 1] + 1; place < known[i]; ++place) {
        const float error = std::abs(Between(from, to, place * step_) - samples_[place]);
        if (error > off) off = error, worst = place;
      }
      if (worst > 0) has_added = places.insert(worst).second || has_added;
    }
    return has_added;
  }

  std::vector<float> samples_;
  float step_, tolerance_;
};

}  // namespace

std::string WriteClip(const std::function<Bones(float time)>& movement, float seconds, const std::string& wrap) {
  constexpr float kFrame = 1 / 60.0f;
  // 0.56 seconds make 33.6 frames, so 34; the step is then 0.56 / 34, and the last sample falls on
  // the end.
  const int frames = std::max(2, static_cast<int>(std::lround(seconds / kFrame)));
  const float step = seconds / frames;
  // By the bone, then by what of it changes.
  std::map<std::string, std::map<std::string, std::vector<float>>> numbers;
  for (int i = 0; i <= frames; ++i) {
    // Samples are stored without their time, so the movement has to give the same bones at each
    // moment, or later values would slip to earlier times.
    const Bones bones = movement(i * step);
    const auto add = [&](const auto& moved, const std::string& what) {
      for (const auto& [path, value] : moved) {
        for (int axis = 0; axis < 3; ++axis) numbers[path][what + "xyz"[axis]].push_back(value[axis]);
      }
    };
    add(bones.turns, "rotation.");
    add(bones.places, "position.");
  }

  std::string text = "{\n\"wrap\": \"" + wrap + "\",\n\"length\": " + Short(seconds) + ",\n\"curves\": {";
  const char* bone_end = "\n";
  for (const auto& [path, properties] : numbers) {
    text += bone_end + ("\"" + path + "\": {");
    bone_end = ",\n";
    const char* property_end = " ";
    for (const auto& [name, samples] : properties) {
      const bool is_turn = name.starts_with("rotation");
      const auto keys = Track(samples, step, is_turn ? 0.6f : 0.002f).Keys();
      // A turn that stays near 0 is left out, but x is kept, so that a bone with turns has at
      // least one curve.
      if (is_turn && keys.size() == 1 && std::abs(keys[0].value) < 0.05f && name != "rotation.x") continue;
      text += property_end + ("\"" + name + "\": [");
      property_end = ", ";
      for (const Key& key : keys) {
        const int digits = is_turn ? 1 : 3;
        text += (&key == &keys[0] ? "[" : ", [") + Short(key.time) + ", " + Short(key.value, digits);
        text += (keys.size() > 1 ? ", " + Short(key.slope, digits) : "") + "]";
      }
      text += "]";
    }
    text += " }";
  }
  return text + "\n}\n}\n";
}

}  // namespace figures
