/*
 * Moves a camera along a curve and reports the names of tapped objects to a script. Drags change
 * only the goal, CurvePect; each call of GetCurrentCamPosAndRot brings part_ nearer to it and
 * returns the pose there. Update hands that pose to the camera module. Taps can be switched apart
 * from drags, which AdvChallengeCtrl uses while it shows its bosses.
 */
#include "scene/map/adventure_map_ctrl.h"

#include <algorithm>

#include "actor/bubbles/bubble_info.h"
#include "actor/camera/camera_module.h"
#include "engine/base/clock.h"
#include "engine/input/gestures.h"
#include "engine/object/scenes.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/type/type_of.h"
#include "framework/game_modules.h"
#include "render/geometry/bezier_curve.h"
#include "script/behaviour/delay_lua_fun.h"

namespace pelm {

using engine::The;

void AdventureMapCtrl::OnCreate() {
  BubbleInfo::SetUICanvas3DObjShow(true);
  curve_ = The<engine::Scenes>().FindFirst<BezierCurve>();
}

void AdventureMapCtrl::OnEnable() {
  EnableTap(true);
  pan_ = The<engine::Gestures>().OnPan([this](const engine::PanGesture& pan) { Pan(pan); });
}

void AdventureMapCtrl::OnDisable() {
  EnableTap(false);
  pan_ = nullptr;
}

void AdventureMapCtrl::EnableTap(bool enable) {
  if (!enable) {
    tap_ = nullptr;
  } else if (!tap_ && IsActive()) {
    tap_ = The<engine::Gestures>().OnTap([this](const engine::TapGesture& tap) { Tap(tap); },
                                         engine::Gestures::From::Anywhere);
  }
}

void AdventureMapCtrl::InitCallback(std::function<void(engine::Table, std::string)> tapped, engine::Table self) {
  tapped_ = std::move(tapped);
  self_ = std::move(self);
}

void AdventureMapCtrl::Tap(const engine::TapGesture& tap) {
  if (DelayLuaFun::IsInCountDown()) return;
  // The countdown starts before the checks, so a tap on the interface or on nothing also holds
  // back the next tap, and drags with it.
  DelayLuaFun::SetNow();
  const engine::Camera* camera = engine::Camera::Main();
  if (tap.BeganOverInterface() || !camera) return;
  const auto hit = The<engine::Physics>().Raycast(camera->ScreenRay(tap.Position()));
  if (hit && hit->object && tapped_) tapped_(self_, hit->object->name);
}

void AdventureMapCtrl::Pan(const engine::PanGesture& pan) {
  if (DelayLuaFun::IsInCountDown()) return;
  // With a scale of 1000, a drag of 200 pixels to the right takes 0.5 to 0.3. The clamp keeps the
  // goal on the curve.
  CurvePect = std::clamp(CurvePect - pan.Delta().x / m_CurvePanScale, 0.0f, 1.0f);
}

// A frame of 0.02 seconds at speed 5 gives 0.1. From 0.2 seconds on it is the whole way, so a slow
// frame can't overshoot.
float AdventureMapCtrl::Step() const { return std::clamp(The<engine::Clock>().FrameTime() * m_LerpSpeed, 0.0f, 1.0f); }

AdventureMapCtrl::Pose AdventureMapCtrl::GetCurrentCamPosAndRot() {
  // With a step of 0.1 and the goal at 1, part_ goes from 0 to 0.1 and then 0.19, slower as it
  // comes near. Each call counts, also one from a script in the same frame.
  part_ += (CurvePect - part_) * Step();
  if (!curve_) return {};
  const BezierCurve::Place place = curve_->GetPointAt(part_);
  return {place.position, engine::FromEuler(place.direction)};
}

void AdventureMapCtrl::Update() {
  if (!IsCanMoveCamera || !curve_) return;
  const Pose pose = GetCurrentCamPosAndRot();
  if (auto* module = CameraModule::Find()) {
    // Once the camera stands at its goal, nothing is written to it.
    if (module->Pos() == pose.position && module->Rot() == pose.rotation) return;
    module->SetPos(pose.position);
    module->SetRot(pose.rotation);
  } else if (const engine::Camera* camera = engine::Camera::Main()) {  // the scene is tried without the game
    engine::SceneObject& eye = camera->object();
    // Here the eye follows the pose with a second easing, on top of that of part_.
    eye.SetPosition(engine::Lerp(eye.Position(), pose.position, Step()));
    eye.SetRotation(engine::Nlerp(eye.Rotation(), pose.rotation, Step()));
  }
}

void AdventureMapCtrl::Describe(engine::TypeOf<AdventureMapCtrl>& type) {
  using Self = AdventureMapCtrl;
  type.ForScripts()
      .Method<&Self::InitCallback>()
      .Method("GetCurrentCamPosAndRot",
              [](Self& self) {
                // Scripts get position and rotation as two values, and their call moves the
                // camera's place on the curve as well.
                const Pose pose = self.GetCurrentCamPosAndRot();
                return std::tuple(pose.position, pose.rotation);
              })
      .Field<&Self::IsCanMoveCamera>()
      .Field<&Self::CurvePect>()
      .Field<&Self::m_CurvePanScale>()
      .Field<&Self::m_LerpSpeed>();
}

}  // namespace pelm
