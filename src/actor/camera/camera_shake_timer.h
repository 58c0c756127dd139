#pragma once

#include "engine/type/type_of.h"
#include "framework/timers/timer.h"

namespace pelm {

enum class eShakeType { LeftAndRight, UpAndDown, ZoomInAndOut };

/// Shakes the main camera. It stands still again when this has ended, or is dropped before.
class CameraShakeTimer : public Timer {
 public:
  /// The amplitude is in units of the world, or in parts of the field of view. It changes by the acceleration every
  /// second, and stays 0 once it gets there.
  CameraShakeTimer(float triggerTime, float duration, eShakeType type, float amplitude, float frequency,
                   float acceleration);
  ~CameraShakeTimer() override;

  /// Puts the camera back to its place for now. The shaking goes on until its time is over.
  void Stop() override;

 private:
  void OnStep(float stepTime) override;
  void OnEnd() override { Rest(); }
  void Move(float offset);
  void Rest();

  const float duration_;
  const eShakeType type_;
  float amplitude_;
  const bool is_positive_;
  const float frequency_, acceleration_;
  float elapsed_ = 0;        // before the present step
  bool is_shaking_ = false;  // the camera isn't where it should be
};

}  // namespace pelm
