#pragma once

#include "engine/math/math.h"
#include "engine/object/behaviour.h"

namespace engine {
class Camera;
}

namespace pelm {

/// Keeps its object of the interface before something in the world.
class UI_WorldText_Update : public engine::Behaviour {
 public:
  engine::Ref<engine::SceneObject> target;
  engine::Vector3 offset{0, 0, 0};  // as the interface's camera sees it

  static void Describe(engine::TypeOf<UI_WorldText_Update>& type);

 private:
  void OnStart() override;
  void LateUpdate() override;

  engine::Ref<engine::Camera> m_UICamera;
};

}  // namespace pelm
