#include "scene/town/town_views.h"

#include <algorithm>

#include "actor/camera/control/head_look_camera.h"
#include "actor/doll/player_move_controller.h"
#include "engine/physics/collider.h"
#include "render/effects.h"
#include "scene/scenery/area_effect_config_obj.h"
#include "scene/town/game_town_scene_control.h"

namespace pelm {

using engine::SceneObject;

void TownViews::Look(SceneObject& target, std::shared_ptr<HeadLookCameraConfig> view) {
  HeadLookCamera* camera = town_.Camera();
  if (!camera) return;
  const bool is_area = !view && !areas_.empty();
  camera->SetTarget(&target, is_area ? areas_.front() : std::move(view), is_area);
}

void TownViews::LookAtPlayer() {
  if (PlayerMoveController* player = town_.People().Own()) Look(player->object());
}

void TownViews::ResetTarget() {
  if (areas_.empty() && town_.People().Player(town_.People().OwnId())) LookAtPlayer();
}

// ---- What the player does.

void TownViews::Follow(PlayerMoveController& player) {
  Look(player.object());
  player.EnterAreaFunc = [this](engine::Collider& area) { Enter(area); };
  player.ExitAreaFunc = [this](engine::Collider& area) { Leave(area); };
  player.StartMoveFunc = [this](PlayerMoveController&, engine::Vector3, SceneObject*) {
    if (!town_.Entry().HasCamera()) LookAtPlayer();
  };
  player.StopMoveFunc = [this](PlayerMoveController&, engine::Vector3, SceneObject* target) { Arrive(target); };
}

void TownViews::Arrive(SceneObject* target) {
  HideMarker();
  if (!target || town_.Entry().HasCamera()) return;
  const auto* view = target->Get<HeadLookCameraConfigObj>();
  if (view && view->m_IsSetConfigToTarget) Look(*target, view->m_Config);
  town_.Scripts().Arrived(*target);
}

/// A place that is only looked at isn't one to be in.
static bool IsArea(const SceneObject& object) {
  const auto* view = object.Get<HeadLookCameraConfigObj>();
  return !view || view->m_Config->m_HeadLookCameraType == HeadLookCameraType::Area;
}

template <class Act>
static void ForEffects(const SceneObject& object, const Act& act) {
  const auto* effects = object.Get<AreaEffectConfigObj>();
  if (!effects) return;
  for (const auto& effect : effects->m_Configs) {
    if (effect) act(effect);
  }
}

void TownViews::Enter(engine::Collider& area) {
  const SceneObject& object = area.object();
  if (!IsArea(object)) return;
  if (const auto* view = object.Get<HeadLookCameraConfigObj>()) {
    if (std::ranges::find(areas_, view->m_Config) == areas_.end()) areas_.push_back(view->m_Config);
    std::ranges::stable_sort(areas_, std::greater(), &HeadLookCameraConfig::m_Level);
    LookAtPlayer();
  }
  ForEffects(object, [&](const std::shared_ptr<AreaEffectConfig>& effect) {
    town_.Timers().Wait(effect->m_StartDelayTime, [effect] { effect->StartEffect(); });
  });
}

void TownViews::Leave(engine::Collider& area) {
  const SceneObject& object = area.object();
  if (!IsArea(object)) return;
  if (const auto* view = object.Get<HeadLookCameraConfigObj>()) {
    std::erase(areas_, view->m_Config);
    LookAtPlayer();
  }
  ForEffects(object, [&](const std::shared_ptr<AreaEffectConfig>& effect) {
    town_.Timers().Wait(effect->m_StopDelayTime, [effect] { effect->StopEffect(); });
  });
}

// ---- The marker.

void TownViews::ShowMarker(engine::Vector3 position) {
  HideMarker();
  marker_ = PlayEffectOnPosition("Ui_Arrow_02", position, 0);
}

void TownViews::HideMarker() {
  if (const auto marker = std::exchange(marker_, nullptr)) marker->Release();
}

}  // namespace pelm
