/*
 * Each loan notes a part of the camera's state when it is made and puts it back when it is
 * destroyed, provided the scene still has the same camera.
 */
#include "battle/camera/camera_loan.h"

#include "engine/render/camera.h"
#include "framework/game_modules.h"

namespace pelm {

CameraLoan::CameraLoan() : camera_(CameraModule::Instance().GetCamera()) {}

bool CameraLoan::IsHere() const {
  auto* module = engine::The<GameModules>().Get<CameraModule>();
  return module && camera_ && module->GetCamera() == camera_.Get();
}

RigLoan::RigLoan() : stand_(CameraModule::Instance().GetStand()) {
  auto* rig = camera_ ? camera_->object().Get<BattleCamera>() : nullptr;
  // A rig that was already disabled isn't noted, so the end of the loan doesn't switch it on.
  if (rig && rig->IsEnabled()) rig_ = rig;
  Lend(false);
}

RigLoan::~RigLoan() {
  Lend(true);
  if (IsHere()) CameraModule::Instance().SetStand(stand_);
}

void RigLoan::Lend(bool to_rig) {
  if (rig_) rig_->SetEnabled(to_rig);
}

ZoomLoan::ZoomLoan() : fov_before(CameraModule::Instance().Fov) {}

ZoomLoan::~ZoomLoan() {
  if (IsHere()) CameraModule::Instance().Fov = fov_before;
}

}  // namespace pelm
