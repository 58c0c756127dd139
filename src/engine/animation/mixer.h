#pragma once

#include <string>
#include <vector>

#include "engine/math/math.h"
#include "engine/object/component.h"

namespace engine {

class Clip;
struct Field;

/// Brings together what clips say about the same objects, each by its weight, and puts the objects there.
class Mixer {
 public:
  /// Where the tracks of a clip lead.
  using Binding = std::vector<int>;
  /// Finds what the clip changes. What isn't there is left out, with a line in the log.
  Binding Bind(const Clip& clip, SceneObject& object);

  void Add(const Clip& clip, const Binding& binding, float time, float weight);
  /// Weights that come to less than 1 go so far from where things are now.
  void Apply();
  /// Puts everything back to where the first clip found it.
  void Restore();

 private:
  enum class Kind { Position, Rotation, Scale, Field };
  struct Target {
    Ref<SceneObject> object;
    std::string property;
    Kind kind;
    Ref<Component> component;  // and its field, where the property is one
    const Field* field = nullptr;

    Vector4 value{}, found{};  // a rotation as x, y, z, w
    float weight = 0;

    bool IsThere() const { return object && (kind != Kind::Field || component); }
    Vector4 Now() const;
    void Set(Vector4 to) const;
    void Mix(Vector4 with, float with_weight);
  };
  int FindTarget(SceneObject& object, const std::string& property);  // -1 if there is none

  std::vector<Target> targets_;
};

}  // namespace engine
