#pragma once

#include "engine/math/math.h"
#include "engine/object/behaviour.h"

namespace pelm {

/// Keeps a bar over its parent in the scene. It faces the camera, and shrinks less with the distance than all else, so
/// that one can read it.
class HpBarFollow3DGameObject : public engine::Behaviour {
 public:
  void SetTransformOffset(engine::Vector3 offset) { offset_ = offset; }  // from the parent, in the world

  static void Describe(engine::TypeOf<HpBarFollow3DGameObject>& type);

 private:
  void LateUpdate() override;  // after the fighter has moved

  engine::Vector3 offset_{0, 0, 0};
};

}  // namespace pelm
