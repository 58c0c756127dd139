/*
 * Steers the pose of the CameraModule each frame so that it keeps a target in view. SetTarget
 * picks the wanted view; Follow blends now_ towards it, finds a place on the player's curve or
 * around a fixed point, and moves the module a part of the way there. The shrinking offsets rest_
 * and handover_rest_ keep the camera from leaping when the kind of view changes or an animation
 * returns it. Nothing moves until SetTarget has been called.
 */
#include "actor/camera/control/head_look_camera.h"

#include <stdexcept>

#include "actor/camera/camera_module.h"
#include "engine/base/clock.h"
#include "engine/object/scene_object.h"
#include "engine/physics/physics.h"
#include "framework/game_modules.h"
#include "render/geometry/bezier_curve.h"
#include "render/geometry/curves.h"

namespace pelm {

using engine::Lerp;
using engine::The;
using engine::Vector3;

void HeadLookCamera::OnCreate() {
  if (Patch_DistancePect == 0) Patch_DistancePect = m_DistancePect_Init;
  own_ = object().Get<HeadLookCameraConfigObj>();
  // Without a curve, LerpToNewCurve would log an error every frame.
  if (own_) own_->SetHasCurve(true);
}

// ---- What it looks at.

void HeadLookCamera::SetTarget(engine::Ref<engine::SceneObject> target, std::shared_ptr<HeadLookCameraConfig> view,
                               bool isArea) {
  target_ = std::move(target);
  if (view && !isArea) {
    type_ = HeadLookCameraType::Point;
    rest_ = engine::kZero;
  } else {
    // On the way back from a fixed place the numbers of the view snap, while rest_ carries the gap
    // in space and shrinks along the curve.
    if (type_ == HeadLookCameraType::Point) snaps_ = true;
    type_ = view ? HeadLookCameraType::Area : HeadLookCameraType::Player;
  }
  // The config is shared, not copied: a change to its numbers shows in the next Follow, but
  // another m_Config put into own_ is seen only after a new SetTarget.
  wanted_ = view || !own_ ? std::move(view) : own_->m_Config;
  if (!now_ && wanted_) now_ = *wanted_;
}

void HeadLookCamera::ChangeCameraDistanceByOffset(float offset) {
  const float least = wanted_ ? wanted_->m_DistancePectMin : -INFINITY;
  Patch_DistancePect = std::min(std::max(Patch_DistancePect + m_ZoomScale * offset, least), 100.0f);
}

void HeadLookCamera::CameraAniState(bool animating, bool immediately) {
  CameraModule* module = CameraModule::Find();
  if (!module) return;
  const engine::Camera* camera = module->GetCamera();
  if (!animating && !module->Enable && camera) {
    begins_anew_ = true;
    if (immediately) {
      // Enable is still false at this point, so Follow has to be forced.
      Follow(The<engine::Clock>().FrameTime(), true);
    } else {
      handover_ = camera->object().Position();
      // Follow interpolates from the module's pose, so that must first match where the animation
      // left the camera.
      module->SetPos(handover_);
      module->SetRot(camera->object().Rotation());
    }
  }
  module->Enable = !animating;
}

// ---- Every frame.

void HeadLookCamera::Update() { Follow(The<engine::Clock>().FrameTime(), false); }

void HeadLookCamera::Follow(float seconds, bool force) {
  CameraModule* module = CameraModule::Find();
  if (seconds <= 0 || !target_ || !module || !(force || module->Enable) || !wanted_) return;
  if (std::exchange(snaps_, false) || ChangeCameraImmediately) now_ = *wanted_;
  const float part = wanted_->m_ChangeSpeed * seconds;
  now_->BlendTo(*wanted_, part);

  const Vector3 target = target_->Position(), look_point = target + now_->m_CameraLookOffset;
  if (type_ == HeadLookCameraType::Point) {
    place_ = PlaceAround(part);
  } else {
    const Vector3 on_curve = PlaceOnCurve(look_point, part);
    if (std::exchange(ChangeCameraImmediately, false)) {
      module->SetPos(on_curve);
      module->SetRot(engine::LookRotation(look_point - on_curve));
      rest_ = engine::kZero;
      handover_ = on_curve;
      return;
    }
    rest_ = Lerp(rest_, engine::kZero, part);
    place_ = on_curve + rest_;
  }

  const Vector3 look_direction = look_point - place_;
  std::optional<Vector3> block;
  Vector3 goal = place_;
  if (IsUseCameraBlock) {
    block = FindBlock(look_direction, place_);
    // Without a block the goal is itself only a part of the way to place_, so together with the
    // Lerp below the motion is smoothed twice.
    goal = block.value_or(Lerp(module->Pos(), place_, now_->m_CameraSpeed * seconds));
  }
  goal.y = std::max(goal.y, target.y);

  if (std::exchange(begins_anew_, false)) {
    // The goal plus this rest is the handover place, so the camera sets out without a leap: handed
    // over at height 3 with a goal at 5, the rest is -2 and shrinks towards 0.
    handover_rest_ = handover_ - goal;
    GatherSpeed();
  }
  // While speed is being gathered the tween sets it, and this would overwrite that.
  if (!gathers_speed_) tempCameraChangeSpeed = now_->m_CameraSpeed;
  handover_rest_ = Lerp(handover_rest_, engine::kZero, part);
  const float step = tempCameraChangeSpeed * seconds;
  module->SetPos(Lerp(module->Pos(), goal + handover_rest_, step));
  module->Fov = now_->m_CameraFOV;
  if (!block) module->SetRot(engine::Nlerp(module->Rot(), engine::LookRotation(look_direction), step));
}

/// Turns the curve to the view and bends it, and finds the zoom's place on it: never below what it looks at.
Vector3 HeadLookCamera::PlaceOnCurve(Vector3 look_point, float part) {
  // A zoom below the view's least is raised gradually: 10 with a least of 20 becomes 10.2 at a
  // part of 0.02.
  if (Patch_DistancePect < wanted_->m_DistancePectMin)
    Patch_DistancePect = Lerp(Patch_DistancePect, wanted_->m_DistancePectMin, part);
  now_->m_DistancePect = Patch_DistancePect;
  Vector3 place = engine::kZero;
  if (own_) {
    engine::SceneObject& root = own_->CurveRootObj();
    root.SetPosition(look_point);
    root.SetEuler({now_->m_PitchAngle, now_->m_YawAngle, 0});
    own_->LerpToNewCurve(wanted_->CurvePoints, part);
    if (const BezierCurve* curve = own_->Curve()) place = curve->GetPointAt(Patch_DistancePect / 100).position;
  }
  place.y = std::max(place.y, look_point.y);
  return place;
}

/// A part of the way to where the wanted view is seen from.
Vector3 HeadLookCamera::PlaceAround(float part) {
  const engine::Quaternion turn = engine::FromEuler({wanted_->m_PitchAngle, wanted_->m_YawAngle, 0});
  const float distance = wanted_->m_Distance * wanted_->m_DistancePect / 100;
  const Vector3 place = target_->Position() - turn * engine::kForward * distance;
  // SetTarget has zeroed this, so the gap is measured on the first frame, while place_ is still
  // the old place.
  if (rest_ == engine::kZero) rest_ = place - place_;  // which the curve takes back step by step
  return Lerp(place_, place, part);
}

std::optional<Vector3> HeadLookCamera::FindBlock(Vector3 look_direction, Vector3 place) const {
  const Vector3 target = target_->Position();
  // The ray runs outwards from the target and is as long as the way to the camera's place, so
  // things farther off don't count.
  const engine::Ray ray{target, engine::Normalized(-look_direction)};
  for (const engine::RayHit& hit : The<engine::Physics>().RaycastAll(ray, glm::distance(target, place))) {
    if (hit.object && hit.object->tag == "Block_01") return hit.point;
  }
  return {};
}

/// It sets out slowly from where it got the camera.
void HeadLookCamera::GatherSpeed() {
  tempCameraChangeSpeed = 1;
  gathers_speed_ = true;
  // An older tween would go on writing the speed as well.
  speed_.Stop();
  speed_ = Change(*this, 1.0f, 10.0f, 1, [this](float speed) { tempCameraChangeSpeed = speed; });
  speed_.Then([this] { gathers_speed_ = false; });
}

Vector3 HeadLookCamera::getPoint(const std::vector<Vector3>& points, float t) {
  // Neighbouring curves share a point, so 7 points make 2 curves.
  const int curves = (static_cast<int>(points.size()) - 1) / 3;
  if (curves < 1) throw std::invalid_argument("a curve needs four points");
  // std::max returns its first argument when t is not a number, so the 0 must stand first.
  const float place = std::min(std::max(0.0f, t), 1.0f) * static_cast<float>(curves);  // no number counts as 0
  // With 7 points, t = 0.75 gives place 1.5, halfway along the second curve. At t = 1 the place is
  // 2, one past the last index, and the last curve serves with its end.
  const int curve = std::min(static_cast<int>(place), curves - 1);
  const Vector3* p = &points[3 * curve];
  return Bezier(p[0], p[1], p[2], p[3], place - static_cast<float>(curve));
}

void HeadLookCamera::Describe(engine::TypeOf<HeadLookCamera>& type) {
  type.Field<&HeadLookCamera::IsUseCameraBlock>()
      .Field<&HeadLookCamera::m_DistancePect_Init>()
      .Field<&HeadLookCamera::m_ZoomScale>();
}

}  // namespace pelm
