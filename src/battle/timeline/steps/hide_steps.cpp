#include "battle/timeline/steps/hide_steps.h"

#include "actor/camera/camera_module.h"
#include "battle/ormun_battle_formation.h"
#include "battle/timeline/ormun_cmt_time_line_ctrl.h"
#include "config/log/debug_log.h"
#include "engine/object/scenes.h"
#include "engine/render/camera.h"
#include "engine/type/convert.h"
#include "render/effects.h"
#include "script/host/call_method.h"

namespace pelm {

using engine::SceneObject;
using engine::TypeOf;

// ---- Creatures.

static void ShowSide(const OrmunActorCtrl& actor, bool show) {
  CallMethod("Battle", "ShowPelmora", {engine::ToValue(actor.ForceID), engine::ToValue(show)});
}

static void HideSlots(const OrmunActorCtrl& actor, const std::vector<int>& slots) {
  CallMethod("Battle", "ShowPelmora", {engine::ToValue(actor.ForceID), engine::ToValue(false), engine::ToValue(slots)});
}

void OrmunCmtHidePelmoras::ShowThem(bool show) {
  using enum HidePelmoraType;
  OrmunActorCtrl* owner = HideType == SELF_OTHER || HideType == BOTH || HideType == SELF ? Owner() : nullptr;
  OrmunActorCtrl* target = HideType == SELF_OTHER || HideType == SELF ? nullptr : Target();
  if (HideType == SELF || HideType == TARGET) {
    if (OrmunActorCtrl* only = owner ? owner : target) only->Show(show);
  } else if (!show && target && (HideType == TARGET_OTHER_ROW || HideType == TARGET_OTHER_COL)) {
    const auto& formation = OrmunBattleFormation::Instance();
    const int slot = target->FormationID;
    HideSlots(*target, HideType == TARGET_OTHER_ROW ? formation.GetSameRowIds(slot) : formation.GetSameColIds(slot));
  } else {
    if (owner) ShowSide(*owner, show);
    if (target) ShowSide(*target, show);
    if (owner && !show) owner->Show(true);
    if (target && !show && HideType == TARGET_OTHER) target->Show(true);
  }
}

bool OrmunCmtHidePelmoras::IsSkipped() const {
  return HideType == HidePelmoraType::SELF_OTHER && timeline().CameraMode() == CameraAnimMode::SKIP;
}

void OrmunCmtHidePelmoras::Pause(bool paused) {
  if (!IsSkipped()) ShowThem(paused);
}
void OrmunCmtHidePelmoras::OnPlay() {
  if (!IsSkipped()) ShowThem(false);
}
void OrmunCmtHidePelmoras::OnStop(bool /*force*/) {
  if (!IsSkipped()) ShowThem(true);
}

// ---- The scene.

void OrmunCmtHideScene::OnInit() {
  engine::Camera* camera = CameraModule::Instance().GetCamera();
  const SceneObject* curtain = camera ? camera->object().Find("BlackCamera/Screen_Black/Plane001") : nullptr;
  curtain_ = curtain ? curtain->Get<engine::MeshRenderer>() : nullptr;
  if (!curtain_) DebugLog::LogErrorFormat("OrmunCmtHideScene can't find Plane001.");
}

void OrmunCmtHideScene::SetCurtain(float alpha) {
  if (!curtain_) return;
  const auto [color, is_new] = curtain_->overrides.Edit().colors.try_emplace("_TintColor", engine::Color{0, 0, 0, 0});
  color->second.a = alpha;
}

void OrmunCmtHideScene::OnPlay() {
  is_hidden_ = false;
  CameraModule::Instance().ShowBlackCamera(true);
  SetCurtain(0);
}

void OrmunCmtHideScene::OnGo(float /*seconds*/) {
  if (is_hidden_) return;
  is_hidden_ = elapsed_ >= FadeTime;
  SetCurtain(is_hidden_ ? 1 : elapsed_ / FadeTime);
  if (is_hidden_) HideRoots();
}

void OrmunCmtHideScene::HideRoots() {
  const SceneObject& effects = EffectRoot();  // which may come later
  for (SceneObject* root : engine::The<engine::Scenes>().Active().Roots()) {
    const bool is_needed = root == &effects || root->GetBelow<engine::Camera>(true) || root->GetBelow<PoolCtrl>(true);
    if (!root->IsActiveSelf() || is_needed) continue;
    hidden_.emplace_back(root);
    root->SetActive(false);
  }
}

void OrmunCmtHideScene::OnStop(bool /*force*/) {
  CameraModule::Instance().ShowBlackCamera(false);
  for (const auto& root : std::exchange(hidden_, {})) {
    if (root) root->SetActive(true);
  }
  SetCurtain(0);
}

void OrmunCmtHideScene::Pause(bool paused) {
  if (paused)
    OnStop(false);
  else
    OnPlay();
}

// ---- Templates.

void OrmunCmtHidePelmoras::Describe(TypeOf<OrmunCmtHidePelmoras>& type) {
  type.Base<OrmunCmtBase>().Field<&OrmunCmtHidePelmoras::HideType>();
}

void OrmunCmtHideScene::Describe(TypeOf<OrmunCmtHideScene>& type) {
  type.Base<OrmunCmtBase>().Field<&OrmunCmtHideScene::FadeTime>();
}

}  // namespace pelm
