/*
 * Steers the town's camera and scenery by what the own player does. Follow hangs callbacks on the
 * player: entering or leaving an area changes areas_ and schedules the area's effects, while
 * setting off or arriving changes the camera's target. Camera changes go through Look, which asks
 * AreaView for a view unless it is given one, so areas_ has to be up to date before Look is
 * called.
 */
#include "scene/town/town_views.h"

#include <algorithm>

#include "actor/camera/control/head_look_camera.h"
#include "actor/doll/player_move_controller.h"
#include "engine/object/scene_object.h"
#include "engine/physics/collider.h"
#include "render/effects.h"
#include "scene/scenery/area_effect_config_obj.h"
#include "scene/town/game_town_scene_control.h"

namespace pelm {

using engine::SceneObject;

void TownViews::Look(SceneObject& target, std::shared_ptr<HeadLookCameraConfig> view) {
  HeadLookCamera* camera = town_.Camera();
  if (!camera) return;
  // A view that is passed in wins over the area's. Without one, the area's view is used and the
  // last argument is true; in no area, the camera gets a null view and false.
  const auto area = view ? nullptr : AreaView();
  camera->SetTarget(&target, area ? area : std::move(view), area != nullptr);
}

void TownViews::LookAtPlayer() {
  if (PlayerMoveController* player = town_.People().Own()) Look(player->object());
}

void TownViews::ResetTarget() {
  if (!AreaView() && town_.People().Player(town_.People().OwnId())) LookAtPlayer();
}

// ---- What the player does.

void TownViews::Follow(PlayerMoveController& player) {
  Look(player.object());
  player.EnterAreaFunc = [this](engine::Collider& area) { Enter(area.object()); };
  player.ExitAreaFunc = [this](engine::Collider& area) { Leave(area.object()); };
  player.StartMoveFunc = [this](PlayerMoveController&, engine::Vector3, SceneObject*) {
    if (!town_.Entry().HasCamera()) LookAtPlayer();
  };
  player.StopMoveFunc = [this](PlayerMoveController&, engine::Vector3, SceneObject* target) { Arrive(target); };
}

void TownViews::Arrive(SceneObject* target) {
  // Comes before the checks, so the marker goes even if the player stops without a target.
  HideMarker();
  if (!target || town_.Entry().HasCamera()) return;
  const auto* view = target->Get<HeadLookCameraConfigObj>();
  if (view && view->m_IsSetConfigToTarget) Look(*target, view->m_Config);
  town_.Scripts().Arrived(*target);
}

// ---- The areas that the player is in.

/// A place that is only looked at isn't one to be in.
static bool IsArea(const SceneObject& object) {
  // A camera view decides alone: if its type isn't Area, the object is no area, even if it has
  // effects.
  const auto* view = object.Get<HeadLookCameraConfigObj>();
  if (view) return view->m_Config->m_HeadLookCameraType == HeadLookCameraType::Area;
  return object.Get<AreaEffectConfigObj>() != nullptr;
}

static std::vector<std::shared_ptr<AreaEffectConfig>> EffectsOf(const SceneObject& object) {
  const auto* effects = object.Get<AreaEffectConfigObj>();
  if (!effects) return {};
  auto found = effects->m_Configs;
  std::erase(found, nullptr);
  return found;
}

std::shared_ptr<HeadLookCameraConfig> TownViews::AreaView() const {
  std::shared_ptr<HeadLookCameraConfig> best;
  for (const Area& area : areas_) {
    const auto* view = area.object ? area.object->Get<HeadLookCameraConfigObj>() : nullptr;
    // Only a higher level replaces the best one, so among equals the area entered first wins:
    // levels 1, 3 and 3 give the first 3.
    if (view && (!best || view->m_Config->m_Level > best->m_Level)) best = view->m_Config;
  }
  return best;
}

void TownViews::Enter(SceneObject& object) {
  if (!IsArea(object)) return;
  auto area = std::ranges::find(areas_, &object, [](const Area& known) { return known.object.Get(); });
  if (area == areas_.end()) area = areas_.insert(area, {object, {}});
  for (const auto& effect : EffectsOf(object)) {
    // The timer is kept so that Leave can stop a start whose delay is still running.
    area->starts.push_back(town_.Timers().Wait(effect->m_StartDelayTime, [effect] { effect->StartEffect(); }));
  }
  if (object.Get<HeadLookCameraConfigObj>()) LookAtPlayer();
}

void TownViews::Leave(SceneObject& object, bool immediately) {
  if (!IsArea(object)) return;
  const auto area = std::ranges::find(areas_, &object, [](const Area& known) { return known.object.Get(); });
  if (area != areas_.end()) {
    for (const auto& start : area->starts) start->Stop();  // whatever hasn't begun to move stays still
    // Has to happen before LookAtPlayer below, or AreaView could still choose the area that was
    // just left.
    areas_.erase(area);
  }
  for (const auto& effect : EffectsOf(object)) {
    if (immediately)
      effect->StopEffect();
    else
      town_.Timers().Wait(effect->m_StopDelayTime, [effect] { effect->StopEffect(); });
  }
  if (object.Get<HeadLookCameraConfigObj>()) LookAtPlayer();
}

void TownViews::LeaveAreas() {
  // Goes through a copy, as Leave erases from areas_. The clear afterwards drops the entries whose
  // object no longer exists.
  for (const Area& area : std::vector(areas_)) {
    if (area.object) Leave(*area.object, true);
  }
  areas_.clear();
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
