/*
 * Keeps the camera at an offset from a node and turned to a point on it. CameraLook chooses the
 * node and the settings, and can put the camera in place at once. After that LateUpdate moves it a
 * part of the way in each frame. Both take their goal from Wanted, and velocity_ carries the speed
 * of the glide from frame to frame.
 */
#include "battle/camera/battle_camera.h"

#include "actor/camera/camera_module.h"
#include "engine/base/clock.h"
#include "framework/game_modules.h"

namespace pelm {

void BattleCamera::CameraLook(engine::SceneObject& node, bool evolution, bool immediate) {
  node_ = node;
  const CamCfg* own = node.Get<CamCfg>();
  // An evolution overrides the node's own settings.
  if (own && !evolution) {
    look_ = {.vectorOffset = own->offset_config,
             .vectorSmooth = own->vectorSmooth,
             .rotationSmooth = own->rotationSmooth};
    target_offset_ = engine::kZero;
  } else {
    look_ = evolution ? PelmoraEvolutionOffset_ : PelmoraDefaultOffset_;
    target_offset_ = PlayerTargetOffset;
  }
  // LateUpdate divides by this value, so it mustn't be zero.
  if (look_.rotationSmooth == 0) look_.rotationSmooth = 0.01f;
  if (!immediate) return;

  auto& camera = CameraModule::Instance();
  const View view = Wanted();
  camera.SetPos(view.from);
  camera.SetRot(engine::LookRotation(view.to - view.from));
  // Speed left from an earlier glide would carry the camera off the place it was just given.
  velocity_ = engine::kZero;
  camera.OnLateUpdate();
}

BattleCamera::View BattleCamera::Wanted() const {
  const engine::Vector3 point = node_->Position() + node_->DirectionToWorld(target_offset_);
  const engine::Quaternion direction = engine::FromEuler(node_->LocalEuler() + look_.rotationOffset);
  // The offset is turned with the node and subtracted: without rotation, point (0, 1, 0) and
  // offset (0, 0, 5) put the camera at (0, 1, -5).
  return {point - direction * look_.vectorOffset, point};
}

void BattleCamera::LateUpdate() {
  auto* camera = CameraModule::Find();
  if (!camera || !node_) return;
  const float seconds = engine::The<engine::Clock>().FrameTime();
  const View view = Wanted();
  camera->SetPos(engine::SmoothDamp(camera->Pos(), view.from, velocity_, look_.vectorSmooth, seconds));
  const engine::Quaternion goal = engine::LookRotation(view.to - view.from);
  // The share of the turn made in this frame: 0.02 seconds with a rotationSmooth of 8 gives
  // 0.0025.
  camera->SetRot(engine::Nlerp(camera->Rot(), goal, seconds / look_.rotationSmooth));
}

void CamCfg::Describe(engine::TypeOf<CamCfg>& type) {
  type.Field<&CamCfg::offset_config>().Field<&CamCfg::vectorSmooth>().Field<&CamCfg::rotationSmooth>();
}

void BattleCamera::Describe(engine::TypeOf<BattleCamera>& type) {
  type.Field<&BattleCamera::PelmoraDefaultOffset_>()
      .Field<&BattleCamera::PelmoraEvolutionOffset_>()
      .Field<&BattleCamera::PlayerTargetOffset>();
}

}  // namespace pelm
