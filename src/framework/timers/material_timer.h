#pragma once

#include <string>

#include "engine/math/math.h"
#include "framework/timers/timer.h"

namespace engine {
class SceneObject;
}

namespace pelm {

/// Fades a value of an object's own material: a number, or a vector or colour.
class MaterialTimer : public Timer {
 public:
  MaterialTimer(float triggerTime, float holdTime, float fadeTime, engine::Ref<engine::SceneObject> target,
                std::string propertyName, float from, float to);
  MaterialTimer(float triggerTime, float holdTime, float fadeTime, engine::Ref<engine::SceneObject> target,
                std::string propertyName, engine::Vector4 from, engine::Vector4 to);

 private:
  void OnStep(float stepTime) override;

  const float fade_time_;
  const engine::Ref<engine::SceneObject> target_;
  const std::string property_;
  const engine::Vector4 from_, to_;
  bool is_float_ = false;  // only the first number counts
  float elapsed_ = 0;      // before the present step
};

}  // namespace pelm
