/*
 * Compares the phone's acceleration with a smoothed copy of it and turns the difference into a
 * small rotation, which fades as the copy catches up.
 */
#include "actor/camera/gravity_camera_controller.h"

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"

namespace pelm {

using engine::The;

void GravityCameraController::OnCameraChange(const engine::Camera& camera) {
  config_ = camera.object().Get<GravityCameraCfg>();
  // Starts the copy at the present reading, so that the switch itself doesn't count as a sudden
  // change.
  smooth_acceleration_ = The<engine::Input>().Acceleration();
}

void GravityCameraController::OnLateUpdate() {
  if (!config_) return;
  const engine::Vector3 acceleration = The<engine::Input>().Acceleration();
  const engine::Vector3 change = acceleration - smooth_acceleration_;
  // At 60 frames a second and a speed of 5 this is about 0.083. The copy and the rotation both
  // move by this part.
  const float part = The<engine::Clock>().FrameTime() * config_->SmoothRotateSpeed;
  smooth_acceleration_ = engine::Lerp(smooth_acceleration_, acceleration, part);
  const auto goal = engine::FromEuler({change.y * config_->XSpeed, -change.x * config_->YSpeed, 0});
  rotation_ = engine::Nlerp(rotation_, goal, part);
}

void GravityCameraCfg::Describe(engine::TypeOf<GravityCameraCfg>& type) {
  type.Field<&GravityCameraCfg::XSpeed>()
      .Field<&GravityCameraCfg::YSpeed>()
      .Field<&GravityCameraCfg::SmoothRotateSpeed>();
}

}  // namespace pelm
