#pragma once

#include <memory>

#include "engine/math/math.h"
#include "engine/object/behaviour.h"

namespace engine {
class AnyTouch;
class PanGesture;
}  // namespace engine

namespace pelm {

/// Lets a finger that began on a figure turn it.
class PelmoraRotateController : public engine::Behaviour {
 public:
  engine::Ref<engine::SceneObject> rotateGameObject;  // with a collider on one of its children
  engine::Ref<engine::SceneObject> RTTextureObj;      // the same for its picture on the interface
  bool CanUICamera = false;                           // looks for both on the interface too

  static void Describe(engine::TypeOf<PelmoraRotateController>& type);

 private:
  void OnEnable() override;
  void OnDisable() override;
  bool IsFigureAt(engine::Vector2 pixel) const;

  std::shared_ptr<engine::AnyTouch> touch_;
  std::shared_ptr<engine::PanGesture> pan_;
  bool is_on_figure_ = false;
};

}  // namespace pelm
