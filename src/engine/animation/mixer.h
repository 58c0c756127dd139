#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/math/math.h"
#include "engine/object/component.h"
#include "engine/object/pending_move.h"

namespace engine {

class Clip;
struct Field;

/// Brings together what clips say about the same objects, each by its weight, and puts the objects there.
///
/// Most of the time one clip alone moves a figure. Its pose is worked out only when somebody asks for it.
class Mixer : private PendingMove {
 public:
  Mixer() = default;
  Mixer(const Mixer&) = delete;
  ~Mixer() { Make(); }

  /// A clip, and where its tracks lead.
  struct Binding;
  /// Finds what the clip changes. What isn't there is left out, with a line in the log.
  std::shared_ptr<const Binding> Bind(std::shared_ptr<const Clip> clip, SceneObject& object);

  void Add(std::shared_ptr<const Binding> binding, float time, float weight);
  /// Weights that come to less than 1 go so far from where things are now.
  void Apply();
  /// Puts everything back to where the first clip found it.
  void Restore();

 private:
  struct Part {
    std::shared_ptr<const Binding> binding;
    float time = 0, weight = 0;
  };
  void Postpone(Part part);  // until somebody asks
  void Make() override;
  void Mix(const Part& part);
  void SetTargets();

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
  /// Calls for each track that leads somewhere, with its target.
  template <class Call>
  void ForEachTrack(const Binding& binding, Call call);

  std::vector<Target> targets_;
  std::vector<Part> parts_;  // for the next Apply()
  Part pending_;             // or one without a binding
};

}  // namespace engine
