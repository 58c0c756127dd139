/*
 * Slides the Fov of the camera module evenly from its value at construction to a goal, then stops
 * itself. If no goal is given, it is the value that LoadFov returns.
 */
#include "actor/camera/camera_scale_timer.h"

#include "actor/camera/camera_module.h"

namespace pelm {

CameraScaleTimer::CameraScaleTimer(float triggerTime, float duration)
    : Timer(triggerTime, -1),
      camera_(CameraModule::Instance()),
      duration_(duration),
      start_fov_(camera_->Fov),
      target_fov_(camera_->LoadFov()) {}

CameraScaleTimer::CameraScaleTimer(float triggerTime, float targetFov, float duration)
    : CameraScaleTimer(triggerTime, duration) {
  camera_->SaveFov();
  start_fov_ = camera_->Fov;  // SaveFov may have found a new main camera
  target_fov_ = targetFov;
}

void CameraScaleTimer::OnStep(float stepTime) {
  // A duration of 0 ends here on the first step, so the division below never meets zero.
  if (elapsed_ >= duration_) {
    camera_->Fov = target_fov_;
    Stop();
  } else {
    camera_->Fov = start_fov_ + (target_fov_ - start_fov_) * elapsed_ / duration_;
  }
  elapsed_ += stepTime;
}

}  // namespace pelm
