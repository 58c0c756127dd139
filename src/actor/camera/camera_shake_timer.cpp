/*
 * Adds a sine wave to the camera module's field-of-view offset or position offset, depending on
 * the shake type. Each step works out the wave and hands it to Move, which marks the camera as
 * displaced. Rest takes the offset away again, at the end or on destruction.
 */
#include "actor/camera/camera_shake_timer.h"

#include <cmath>

#include "actor/camera/camera_module.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "framework/game_modules.h"

namespace pelm {

CameraShakeTimer::CameraShakeTimer(float triggerTime, float duration, eShakeType type, float amplitude, float frequency,
                                   float acceleration)
    : Timer(triggerTime, duration),
      duration_(duration),
      type_(type),
      amplitude_(amplitude),
      is_positive_(amplitude >= 0),
      frequency_(frequency),
      acceleration_(acceleration) {}

CameraShakeTimer::~CameraShakeTimer() { Rest(); }

void CameraShakeTimer::Rest() {
  // Rest may run from OnEnd and again from the destructor; clearing the flag makes the second run
  // do nothing. Find allows for a module that is gone by then.
  auto* module = CameraModule::Find();
  if (!std::exchange(is_shaking_, false) || !module) return;
  if (type_ == eShakeType::ZoomInAndOut)
    module->FovOffset = 0;
  else
    module->ParentPosOffset = engine::kZero;
}

void CameraShakeTimer::Stop() { CameraModule::Instance().ParentPosOffset = engine::kZero; }

void CameraShakeTimer::OnStep(float stepTime) {
  float offset = 0;
  if (elapsed_ < duration_) {
    amplitude_ += acceleration_ * stepTime;
    // An amplitude of 1 with an acceleration of -0.5 gets to 0 after two seconds and is held there
    // instead of changing sign.
    if (is_positive_ ? amplitude_ <= 0 : amplitude_ >= 0) amplitude_ = 0;
    // The frequency counts full waves per second: at 2, the first peak comes after 0.125 seconds.
    offset = std::sin(elapsed_ * (frequency_ * 6.2831855f)) * amplitude_;
  }
  elapsed_ += stepTime;
  Move(offset);
}

void CameraShakeTimer::Move(float offset) {
  CameraModule& module = CameraModule::Instance();
  const engine::Camera* camera = module.GetCamera();
  if (!camera) return;
  is_shaking_ = true;
  if (type_ == eShakeType::ZoomInAndOut)
    module.FovOffset = offset * camera->field_of_view;
  else
    module.ParentPosOffset =
        offset * (type_ == eShakeType::LeftAndRight ? camera->object().Right() : camera->object().Up());
}

}  // namespace pelm
