#pragma once

#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"

namespace engine {
class Area;
}

namespace pelm {

/// Makes a button larger under the finger.
class uButtonScale : public engine::Behaviour,
                     public engine::PointerEnterHandler,
                     public engine::PointerDownHandler,
                     public engine::PointerUpHandler,
                     public engine::PointerExitHandler,
                     public engine::PointerLostHandler {
 public:
  engine::Ref<engine::Area> tweenTarget;                               // without one, that of its own object
  engine::Vector3 enter{1.1f, 1.1f, 1.1f}, down{1.05f, 1.05f, 1.05f};  // the scales under a finger, and when it presses
  float duration = 0.2f;                                               // seconds from one to the next

  void OnPointerEnter(engine::PointerEvent& /*event*/) override { ScaleTo(enter, duration); }
  void OnPointerDown(engine::PointerEvent& /*event*/) override { ScaleTo(down, duration); }
  void OnPointerUp(engine::PointerEvent& /*event*/) override { ScaleTo(normal_scale_, duration); }
  void OnPointerExit(engine::PointerEvent& /*event*/) override { ScaleTo(normal_scale_, duration); }
  void OnPointerLost(engine::PointerEvent& /*event*/) override { ScaleTo(normal_scale_, 0); }

  static void Describe(engine::TypeOf<uButtonScale>& type);

 private:
  void OnStart() override;
  void ScaleTo(engine::Vector3 scale, float seconds);

  engine::Vector3 normal_scale_{1, 1, 1};
};

}  // namespace pelm
