/*
 * Turns finger movement into an orbit around a pivot in the battle scene. Active finds the pivot
 * and reads the angles and the distance off the camera's present place. From then on Update
 * compares the fingers with those of the frame before and hands the difference to Turn or Zoom.
 * Both change the stored orbit, and Place works out the camera from it.
 */
#include "actor/camera/control/touch_camera.h"

#include "actor/camera/camera_module.h"
#include "config/log/debug_log.h"
#include "engine/input/input.h"
#include "engine/object/layers.h"
#include "engine/object/scenes.h"
#include "engine/physics/physics.h"

namespace pelm {

using engine::The;
using engine::Vector2;
using engine::Vector3;

void TouchCamera::Active(bool active, int force) {
  if (!pivot_) {
    const std::string node = "BattleCamera/Force" + std::to_string(std::max(1, force)) + "/Node5_BattleTactics";
    pivot_ = The<engine::Scenes>().FindObject(node);
    if (!pivot_) DebugLog::LogErrorFormat("[TouchCamera]no this node:BattleCamera\\Node5_BattleTactics");
  }
  is_active_ = active && pivot_;
  if (!is_active_) return;
  first_.reset();
  second_.reset();
  CameraModule& module = CameraModule::Instance();
  const Vector3 euler = engine::ToEuler(module.Rot());
  distance_ = std::clamp(glm::distance(module.Pos(), pivot_->Position()), DistanceMin, DistanceMax);
  yaw_ = euler.y;
  // The signed angle matters before clamping: with the default limits 350 degrees becomes -10 and
  // is raised to 15, whereas 350 itself would be cut to 65.
  pitch_ = std::clamp(engine::DeltaAngle(0, euler.x), RotateYMin, RotateYMax);
}

/// The first picture of a drag or a pinch is only its start.
void TouchCamera::Update() {
  if (!is_active_ || !pivot_) return;
  std::optional<Vector2> first, second;
  for (const engine::Finger& finger : The<engine::Input>().Fingers()) {
    if (finger.went_up || second) continue;
    (first ? second : first) = finger.position;
  }
  // Both frames must have the same number of fingers, one or two; otherwise a finger put down or
  // lifted would make the view jump.
  if (second && second_)
    Zoom((glm::distance(*first, *second) - glm::distance(*first_, *second_)) * MobileZoomSeepd);
  else if (first && first_ && !second && !second_)
    Turn(*first - *first_);
  first_ = first;
  second_ = second;
}

void TouchCamera::Turn(Vector2 way) {
  if (way == Vector2(0, 0)) return;
  yaw_ += way.x * RotateSpeed;
  pitch_ = std::clamp(pitch_ - way.y * RotateSpeed, RotateYMin, RotateYMax);
  Place();
}

void TouchCamera::Zoom(float nearer) {
  if (nearer == 0) return;
  distance_ = std::clamp(distance_ - nearer, DistanceMin, DistanceMax);
  Place();
  // Set after Place, so the next Place that meets scenery corrects the distance. With distance_ 15
  // and a wall at 9, a zoom by 1 leaves 14, a second gives 13 and then 9, and a third reaches 8.
  has_zoomed_ = true;
}

void TouchCamera::Place() {
  CameraModule& module = CameraModule::Instance();
  const engine::Quaternion turn = engine::FromEuler({pitch_, yaw_, 0});
  const Vector3 pivot = pivot_->Position(), wanted = pivot - turn * engine::kForward * distance_;
  module.SetRot(turn);
  const uint32_t scenery = 1u << The<engine::Layers>().Find("SceneObstacle").value_or(0);
  const auto hit = The<engine::Physics>().Linecast(pivot, wanted, scenery);
  // Pos() still gives the place from before this call, so this must come before SetPos.
  if (hit && std::exchange(has_zoomed_, false))  // zooming doesn't add up behind a wall
    distance_ = std::clamp(glm::distance(module.Pos(), pivot), DistanceMin, DistanceMax);
  module.SetPos(hit ? hit->point : wanted);
}

void TouchCamera::Describe(engine::TypeOf<TouchCamera>& type) {
  type.Field<&TouchCamera::RotateSpeed>()
      .Field<&TouchCamera::MobileZoomSeepd>()
      .Field<&TouchCamera::RotateYMin>()
      .Field<&TouchCamera::RotateYMax>()
      .Field<&TouchCamera::DistanceMin>()
      .Field<&TouchCamera::DistanceMax>();
}

}  // namespace pelm
