/*
 * Glides the pose of the CameraModule to a place by going a part of the remaining way each frame.
 * MoveTo sets the goal; LateUpdate takes the steps and calls OnMoveFinished on arrival. SetTarget
 * and StopMove end a move without that call. A move waits while there is no module.
 */
#include "actor/camera/control/lerp_move_camera.h"

#include "actor/camera/camera_module.h"
#include "engine/base/clock.h"
#include "engine/input/gestures.h"
#include "framework/game_modules.h"

namespace pelm {

using engine::The;
using engine::Vector3;

void LerpMoveCamera::MoveTo(Vector3 position, engine::Quaternion rotation) {
  position_ = position;
  rotation_ = rotation;
  // LateUpdate may have raised this during the last move.
  part_ = m_fSpeed;
  is_moving_ = true;
}

void LerpMoveCamera::MoveTo(const engine::SceneObject* place) {
  if (place) MoveTo(place->Position(), place->Rotation());
}

void LerpMoveCamera::SetTarget(const engine::SceneObject* place) {
  CameraModule* module = CameraModule::Find();
  if (!module || !place) return;
  module->SetPos(place->Position());
  module->SetRot(place->Rotation());
  is_moving_ = false;
}

void LerpMoveCamera::SetEnableCameraModule(bool enable) {
  if (CameraModule* module = CameraModule::Find()) module->Enable = enable;
}

void LerpMoveCamera::LateUpdate() {
  CameraModule* module = is_moving_ ? CameraModule::Find() : nullptr;
  if (!module) return;
  module->SetPos(engine::Slerp(module->Pos(), position_, part_));
  module->SetRot(engine::Slerp(module->Rot(), rotation_, part_));
  const Vector3 rest = glm::abs(module->Pos() - position_);
  // The greatest distance along one axis decides, not the length of the way: a rest of (0.003,
  // 0.004, 0.004) counts as 0.004 and has arrived at the default of 0.005.
  const float farthest = std::max({rest.x, rest.y, rest.z});
  if (farthest <= m_fFinishEpsilon) {
    is_moving_ = false;  // first, since the callback may begin the next move
    // This calls a copy, because the callback may put another function into OnMoveFinished while
    // it runs.
    if (const auto told = OnMoveFinished) told();
  } else if (farthest <= m_fSpeedUpEpsilon) {
    // Going a fixed part of a shrinking rest would make the end drag on. With frames of 0.02
    // seconds the part grows from 0.01 to 0.03, then 0.05.
    part_ += The<engine::Clock>().FrameTime();
  }
}

void LerpMoveCamera::OnEnable() {
  pan_ = The<engine::Gestures>().OnPan({}, [this](const engine::PanGesture& pan) {
    // The way is measured from where the pan began, not from its last step.
    if (const auto told = OnPanFinished) told({pan.Position() - pan.BeganAt(), 0});
  });
}

void LerpMoveCamera::Describe(engine::TypeOf<LerpMoveCamera>& type) {
  using Self = LerpMoveCamera;
  type.ForScripts()
      .Field<&Self::m_fSpeed>()
      .Field<&Self::m_fFinishEpsilon>()
      .Field<&Self::m_fSpeedUpEpsilon>()
      .Field<&Self::OnMoveFinished>()
      .Field<&Self::OnPanFinished>()
      .Computed(
          "EnableCameraModule", [](const Self&) { return CameraModule::Find() && CameraModule::Find()->Enable; },
          [](Self&, bool enable) { SetEnableCameraModule(enable); })
      .Method("MoveTo", [](Self& self, const engine::SceneObject* place) { self.MoveTo(place); })
      .Method("MoveTo",
              [](Self& self, Vector3 position, engine::Quaternion rotation) { self.MoveTo(position, rotation); })
      .Method<&Self::SetTarget>()
      .Method<&Self::StopMove>();
}

}  // namespace pelm
