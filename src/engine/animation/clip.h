#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/type/object.h"

namespace engine {

class SceneObject;

/// A movement of an object and what is below it: a walk, an opening door, a notice that rises and fades.
///
/// docs/templates.md shows how one is written.
class Clip : public SharedObject {
 public:
  std::string name;
  Wrap wrap = Wrap::Once;

  float Length() const { return length_ > 0 ? length_ : longest_; }  // seconds
  void SetLength(float seconds) { length_ = seconds; }               // 0: that of its longest curve

  /// By the path of an object, from the one that the clip is played on ("." is that itself), then by what changes
  /// there: "position.y", "rotation.z", "scale.x" or a number in a field of a component, "Image.color.a".
  using Curves = std::map<std::string, std::map<std::string, Curve>>;
  Curves GetCurves() const;
  void SetCurves(const Curves& curves);

  /// Puts the object and what is below it where they are at that time of the clip.
  void Pose(SceneObject& object, float time) const;

  static void Describe(TypeOf<Clip>& type);

 private:
  friend class Mixer;

  /// The curves of all numbers of a property. A rotation is given as a whole; elsewhere the numbers that have no keys
  /// are left alone.
  struct Track {
    std::string path, property;
    Curve curves[4];
    float farthest[4] = {};  // of each curve
  };
  std::vector<Track> tracks_;
  float length_ = 0, longest_ = 0;
};

}  // namespace engine
