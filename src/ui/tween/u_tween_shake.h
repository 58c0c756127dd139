#pragma once

#include <optional>

#include "ui/tween/u_tweener.h"

namespace pelm {

enum class eShake { Position, Rotation, Scale };

/// Shakes its object, less and less, around the way in which it found it the first time.
class uTweenShake : public uTweener {
 public:
  engine::Vector3 limit{0, 0, 0};  // how far at first, on each axis
  eShake shakeType = eShake::Position;
  void SetShakeType(eShake type) { shakeType = type; }
  enum class Space { World, Self };
  Space space = Space::Self;  // that positions and rotations are in

  static uTweenShake& Begin(engine::SceneObject& object, engine::Vector3 limit, float duration = 1, float delay = 0);

  engine::Vector3 Value() const { return offset_; }  // from the rest
  void SetValue(engine::Vector3 offset);

  static void Describe(engine::TypeOf<uTweenShake>& type);

 private:
  void ApplyFactor(float factor, bool is_finished) override;

  struct Rest {
    engine::Vector3 position, local_position, euler, local_euler, local_scale;
  };
  std::optional<Rest> rest_;
  engine::Vector3 offset_{0, 0, 0};
};

}  // namespace pelm
