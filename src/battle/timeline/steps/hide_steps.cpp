/*
 * Clears the view for part of a battle: one step hides creatures, directly or through the script,
 * the other fades in a black curtain and then switches off root objects of the scene. Hidden sides
 * and roots are kept in lists, which OnStop empties before it shows them again. A pause undoes the
 * hiding through OnStop, and going on hides anew through OnPlay.
 */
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

/// The whole side, or only those slots of it.
static void ShowPelmora(int side, bool show, const std::optional<std::vector<int>>& slots = {}) {
  std::vector<engine::Value> arguments{engine::ToValue(side), engine::ToValue(show)};
  // Without slots the script gets only two arguments, which stand for the whole side.
  if (slots) arguments.push_back(engine::ToValue(*slots));
  CallMethod("Battle", "ShowPelmora", arguments);
}

bool OrmunCmtHidePelmoras::CanBegin() const {
  switch (HideType) {
    case HidePelmoraType::SELF_OTHER: return Owner() && timeline().CameraMode() != CameraAnimMode::SKIP;
    case HidePelmoraType::SELF:
    case HidePelmoraType::BOTH: return Owner();
    default: return Target();
  }
}

// OnStop can empty sides_ while the loop below is calling the script, so the loop goes by index
// and reads the size again each turn; iterators would be left dangling. Single figures are hidden
// directly and leave sides_ empty.
void OrmunCmtHidePelmoras::OnPlay() {
  using enum HidePelmoraType;
  if (HideType == SELF) return Owner()->Show(false);
  if (HideType == TARGET) return Target()->Show(false);

  if (HideType == SELF_OTHER || HideType == BOTH) sides_.push_back(Owner()->ForceID);
  if (HideType != SELF_OTHER && Target()) sides_.push_back(Target()->ForceID);
  std::optional<std::vector<int>> slots;
  const auto& formation = OrmunBattleFormation::Instance();
  if (HideType == TARGET_OTHER_ROW) slots = formation.GetSameRowIds(Target()->FormationID);
  if (HideType == TARGET_OTHER_COL) slots = formation.GetSameColIds(Target()->FormationID);
  // The script may end this step, or destroy the fighters.
  for (size_t i = 0; i < sides_.size(); ++i) ShowPelmora(sides_[i], false, slots);
  if ((HideType == SELF_OTHER || HideType == BOTH) && Owner()) Owner()->Show(true);
  if (HideType == TARGET_OTHER && Target()) Target()->Show(true);
}

void OrmunCmtHidePelmoras::OnStop(bool /*force*/) {
  // The whole side is shown even if only a row or column was hidden, so the slots need not be
  // kept.
  for (const int side : std::exchange(sides_, {})) ShowPelmora(side, true);
  if (HideType == HidePelmoraType::SELF && Owner()) Owner()->Show(true);
  if (HideType == HidePelmoraType::TARGET && Target()) Target()->Show(true);
}

void OrmunCmtHidePelmoras::Pause(bool paused) {
  // The fighters may go during a pause, so CanBegin is asked again before OnPlay uses them.
  if (paused)
    OnStop(false);
  else if (CanBegin())
    OnPlay();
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
  // Transparent black is put in only if there is no colour yet; either way just the alpha changes.
  const auto [color, is_new] = curtain_->overrides.Edit().colors.try_emplace("_TintColor", engine::Color{0, 0, 0, 0});
  color->second.a = alpha;
}

void OrmunCmtHideScene::OnPlay() {
  CameraModule::Instance().ShowBlackCamera(true);
  SetCurtain(0);
}

void OrmunCmtHideScene::OnGo(float /*seconds*/) {
  if (is_hidden_) return;
  // With a FadeTime of 0.5 the alpha is 0.4 after 0.2 seconds, and at 0.5 the curtain is closed
  // and the roots go. A FadeTime of 0 hides at once and never reaches the division.
  is_hidden_ = elapsed_ >= FadeTime;
  SetCurtain(is_hidden_ ? 1 : elapsed_ / FadeTime);
  if (is_hidden_) HideRoots();
}

void OrmunCmtHideScene::HideRoots() {
  const SceneObject& effects = EffectRoot();  // which may come later
  std::vector<engine::Ref<SceneObject>> roots;
  for (SceneObject* root : engine::The<engine::Scenes>().Active().Roots()) roots.emplace_back(root);
  for (const auto& root : roots) {
    if (!is_hidden_) return;  // what was hidden has ended the battle, or paused it
    if (!root) continue;
    const bool is_needed = root == &effects || root->GetBelow<engine::Camera>(true) || root->GetBelow<PoolCtrl>(true);
    // Roots that were already inactive are not remembered, or OnStop would switch on what others
    // had switched off.
    if (!root->IsActiveSelf() || is_needed) continue;
    // The root is noted before it is switched off, so that an OnStop set off by that very call
    // finds it and shows it again.
    hidden_.emplace_back(root);
    root->SetActive(false);
  }
}

void OrmunCmtHideScene::OnStop(bool /*force*/) {
  is_hidden_ = false;
  CameraModule::Instance().ShowBlackCamera(false);
  for (const auto& root : std::exchange(hidden_, {})) {
    if (root) root->SetActive(true);
  }
  SetCurtain(0);
}

// Neither branch resets elapsed_, so a step paused after its fade closes the curtain at once when
// it goes on.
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
