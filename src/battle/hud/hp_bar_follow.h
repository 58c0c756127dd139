#pragma once

#include "engine/math/math.h"
#include "engine/object/behaviour.h"
#include "engine/object/scene_object.h"

namespace pelm {

/// Keeps a bar on a panel above its fighter in the scene.
class HPBarFollow : public engine::Behaviour {
 public:
  engine::Ref<engine::SceneObject> target;
  engine::Vector3 offset{0, 0, 0};  // from the target, in the world

  static void Describe(engine::TypeOf<HPBarFollow>& type);

 private:
  void LateUpdate() override;  // after the target has moved
};

}  // namespace pelm
