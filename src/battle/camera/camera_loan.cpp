#include "battle/camera/camera_loan.h"

#include "actor/camera/camera_module.h"
#include "battle/camera/battle_camera.h"
#include "config/visit.h"
#include "engine/render/camera.h"
#include "framework/game_modules.h"

namespace pelm {

namespace {
struct Lender {
  int loans = 0;
  engine::Ref<engine::Camera> camera;
  engine::Ref<BattleCamera> rig;
  bool rig_was_on = false;
  CameraModule::Stand stand;
};
}  // namespace

CameraLoan::CameraLoan() {
  auto& lender = OfVisit<Lender>();
  if (lender.loans++ > 0) return;
  auto& module = CameraModule::Instance();
  lender.camera = module.GetCamera();
  lender.rig = lender.camera ? lender.camera->object().Get<BattleCamera>() : nullptr;
  lender.rig_was_on = lender.rig && lender.rig->IsEnabled();
  lender.stand = module.GetStand();
  Lend(false);
}

CameraLoan::~CameraLoan() {
  auto& lender = OfVisit<Lender>();
  if (--lender.loans > 0) return;
  if (lender.rig) lender.rig->SetEnabled(lender.rig_was_on);
  auto* module = engine::The<GameModules>().Get<CameraModule>();
  if (module && lender.camera && module->GetCamera() == lender.camera.Get()) module->SetStand(lender.stand);
}

void CameraLoan::Lend(bool to_rig) {
  const auto& lender = OfVisit<Lender>();
  if (lender.rig && lender.rig_was_on) lender.rig->SetEnabled(to_rig);
}

}  // namespace pelm
