#pragma once

#include "framework/timers/timer.h"

namespace pelm {

class CameraModule;

/// Zooms the main camera: to a field of view, or back to where the last zoom began.
class CameraScaleTimer : public Timer {
 public:
  CameraScaleTimer(float triggerTime, float targetFov, float duration);
  CameraScaleTimer(float triggerTime, float duration);

 private:
  void OnStep(float stepTime) override;

  const engine::Ref<CameraModule> camera_;
  const float duration_;
  float start_fov_, target_fov_;
  float elapsed_ = 0;  // before the present step
};

}  // namespace pelm
