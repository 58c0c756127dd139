/*
 * Switches a map between its own places and its bosses, and flies the camera to a boss and back.
 * Focus turns the map's control off, so that its Update doesn't pull the camera away. Back starts
 * the return flight, and Arrive gives the control back when the flight ends or is broken off.
 * is_going_back_ tells Arrive which flights concern it.
 */
#include "scene/map/adv_challenge_ctrl.h"

#include "actor/camera/camera_module.h"
#include "actor/camera/control/lerp_move_camera.h"
#include "engine/input/gestures.h"
#include "engine/object/scenes.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/type/type_of.h"
#include "framework/game_modules.h"

namespace pelm {

using engine::SceneObject;
using engine::The;

static constexpr uint32_t kBosses = 1u << 17;  // their layer

// Boss 3 is "boss_3" both among the boss anchors and under CameraAnchors, so the scene's names
// must match.
static std::string NameOf(int boss) { return "boss_" + std::to_string(boss); }

void AdvChallengeCtrl::OnCreate() {
  if (!m_kCamLerp) return;
  m_kCamLerp->OnMoveFinished = [self = engine::Ref(this)] {  // others move the camera, too, also later
    if (self) self->Arrive();
  };
}

void AdvChallengeCtrl::OnEnable() {
  tap_ = The<engine::Gestures>().OnTap([this](const engine::TapGesture& tap) { Tap(tap); });
}

void AdvChallengeCtrl::OnDisable() {
  tap_ = nullptr;
  if (m_kCamLerp) m_kCamLerp->StopMove();
  Arrive();  // or the map would stand still for good after a way back that ends here
}

void AdvChallengeCtrl::Tap(const engine::TapGesture& tap) {
  const engine::Camera* camera = engine::Camera::Main();
  if (!TapAction || !camera) return;
  const auto hit = The<engine::Physics>().Raycast(camera->ScreenRay(tap.Position()), INFINITY, kBosses);
  if (hit && hit->object) TapAction(LuaSelf, hit->object->name);
}

// ---- There and back.

void AdvChallengeCtrl::Focus(int boss, bool immediately) {
  const SceneObject* anchor = object().Find("CameraAnchors/" + NameOf(boss));
  if (!anchor || !m_kCamLerp) return;
  if (m_kMapCtrl) m_kMapCtrl->SetEnabled(false);
  // A flight back that is overtaken by a new focus must not wake the map when the camera stops.
  is_going_back_ = false;
  auto& camera = Module<CameraModule>();
  before_ = {camera.Pos(), camera.Rot()};
  if (!immediately) return m_kCamLerp->MoveTo(anchor);
  m_kCamLerp->SetTarget(anchor);
  Arrive();
}

void AdvChallengeCtrl::Back() {
  // Set before MoveTo, so that Arrive sees it however soon the move finishes.
  is_going_back_ = true;
  if (before_ && m_kCamLerp) {
    const SceneObject* island = The<engine::Scenes>().FindObject("Morvane");
    auto* map = island ? island->Get<AdventureMapCtrl>() : nullptr;
    // Asks the map where its camera belongs now, so that there is no jump when the map takes over.
    // The pose kept by Focus serves only when that map isn't found.
    const AdventureMapCtrl::Pose goal = map ? map->GetCurrentCamPosAndRot() : *before_;
    m_kCamLerp->MoveTo(goal.position, goal.rotation);
  } else {
    Arrive();
  }
  if (m_kMapCtrl) m_kMapCtrl->EnableTap(false);
}

/// The map moves its camera again, but taps are still for the bosses.
void AdvChallengeCtrl::Arrive() {
  // The flag is used up here, so one return wakes the map once. A map that is already on is left
  // alone, or the end of a flight begun by Reset would take its taps away again.
  if (!std::exchange(is_going_back_, false) || !m_kMapCtrl || m_kMapCtrl->IsEnabled()) return;
  m_kMapCtrl->SetEnabled(true);
  // Must follow SetEnabled, because the map's OnEnable turns its taps on.
  m_kMapCtrl->EnableTap(false);
}

void AdvChallengeCtrl::Reset() {
  LuaSelf = {};
  TapAction = {};
  // Back needs before_, so that is cleared last. EnableCtrl comes after Back, which turns the
  // map's taps off, and turns them on again.
  Back();
  EnableCtrl(false);
  before_.reset();
}

void AdvChallengeCtrl::EnableCtrl(bool enable) {
  // Without the map's own places nothing is switched at all, not even the bosses.
  if (!m_kMapFuncEnter) return;
  m_kMapFuncEnter->SetActive(!enable);
  if (m_kMapCtrl) m_kMapCtrl->EnableTap(!enable);
  if (m_kBossAnchors) m_kBossAnchors->SetActive(enable);
  // Hiding the bosses also wakes a map that Focus had put to sleep.
  if (!enable && m_kMapCtrl) m_kMapCtrl->SetEnabled(true);
}

SceneObject* AdvChallengeCtrl::GetBossAnchor(int boss) const {
  return m_kBossAnchors ? m_kBossAnchors->Find(NameOf(boss)) : nullptr;
}

void AdvChallengeCtrl::Describe(engine::TypeOf<AdvChallengeCtrl>& type) {
  using Self = AdvChallengeCtrl;
  type.ForScripts()
      .Method<&Self::Focus>()
      .Method<&Self::Back>()
      .Method<&Self::Reset>()
      .Method<&Self::GetBossAnchor>()
      .Computed(
          "EnableCtrl", [](const Self& self) { return self.m_kBossAnchors && self.m_kBossAnchors->IsActiveSelf(); },
          [](Self& self, bool enable) { self.EnableCtrl(enable); })
      .Field<&Self::LuaSelf>()
      .Field<&Self::TapAction>()
      .Field<&Self::m_kMapCtrl>()
      .Field<&Self::m_kMapFuncEnter>()
      .Field<&Self::m_kBossAnchors>()
      .Field<&Self::m_kCamLerp>();
}

}  // namespace pelm
