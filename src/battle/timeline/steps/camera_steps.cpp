/*
 * Moves, turns, zooms and shakes the battle camera for the length of a timeline step. The steps
 * built on CameraStep take a loan on the camera, note how it stood, set it in Lead according to
 * elapsed_, and restore it in PutBack. Zoom and shake hold other kinds of loan and act only while
 * theirs is here, and the follow step just calls OrmunBattleEngine. All of them share the one
 * CameraModule, so the state before must be read after taking the loan and before the first
 * change.
 */
#include "battle/timeline/steps/camera_steps.h"

#include "battle/ormun_battle_engine.h"
#include "battle/ormun_battle_formation.h"
#include "config/log/debug_log.h"
#include "engine/animation/clip_player.h"
#include "engine/render/camera.h"

namespace pelm {

using engine::Quaternion;
using engine::SceneObject;
using engine::TypeOf;
using engine::Vector3;

static CameraModule& Module() { return CameraModule::Instance(); }
// Without an actor this asks for side 0, which gives zero if that side has no places.
static Vector3 MiddleOf(const OrmunActorCtrl* actor) {
  return OrmunBattleFormation::Instance().GetFormationCenterPos(actor ? actor->ForceID : 0);
}

// ---- All that lead it themselves.

void CameraStep::Take() {
  // A missing camera or parent is only logged; the loan is taken all the same.
  const engine::Camera* camera = Module().GetCamera();
  if (!camera || !camera->object().Parent()) DebugLog::LogErrorFormat("[OrmunCmtCameraAnim]no camera parent node");
  loan_ = CameraLoan::Take<RigLoan>();
}

// The old stand is restored while the loan is still held, and only if this step has the camera.
// Otherwise it would overwrite what another holder has set.
void CameraStep::GiveBack() {
  if (HasCamera()) PutBack();
  loan_ = nullptr;
}

// For the length of a pause the camera is lent out, and afterwards it is claimed again. A step
// that took no loan has nothing to lend.
void CameraStep::Pause(bool paused) {
  if (loan_) loan_->Lend(paused);
}

// ---- As a clip says.

static constexpr const char* kClip = "CameraAnim";

static engine::ClipPlayer* Player() {
  engine::Camera* camera = Module().GetCamera();
  return camera ? &camera->object().GetOrAdd<engine::ClipPlayer>() : nullptr;
}

// A target isn't required, because PlaceParent uses the owner in its place. RANDOM passes here,
// since chance has been decided when the run began.
bool OrmunCmtCameraAnim::CanBegin() const {
  return Module().GetCamera() && m_kAnimClip && OwnerObject() && timeline().CameraMode() != CameraAnimMode::SKIP;
}

void OrmunCmtCameraAnim::OnPlay() {
  engine::ClipPlayer* player = Player();
  // The callback holds a reference that it tests, so Enable is set again even if the step has gone
  // by then.
  Module().StartCameraAnim(InstanceId(), [self = engine::Ref(this)] {
    Module().Enable = true;
    if (self) self->GiveBack();
  });
  Take();
  // Read before PlaceParent moves and scales the parent, because PutBack needs the old values.
  before_ = Module().GetStand();
  Module().Enable = false;
  // Only fighters of a side other than 1 see the clip mirrored, which PlaceParent does with a
  // negative x scale and a turn the other way.
  const bool is_mirrored = MirrorCamera && timeline().PlayMode() != PlayTimeLineMode::DUNGEON_MODE && Owner() &&
                           Owner()->ForceID != 1;
  PlaceParent(is_mirrored ? -1 : 1);
  player->Add(m_kAnimClip, kClip);
  player->Play(kClip);
}

// Sets the parent of the camera, so that the clip plays relative to the fighters. Without a
// target, target is the owner itself and way is zero. The two CENTER cases set only the position
// and leave the parent's rotation as it was.
void OrmunCmtCameraAnim::PlaceParent(float mirror) {
  const SceneObject &owner = *OwnerObject(), &target = TargetObject() ? *TargetObject() : owner;
  const Vector3 way = target.Position() - owner.Position();
  const Quaternion turn = engine::FromAxis(engine::kUp, -90 * mirror);
  const float size = owner.LocalScale().x;
  Module().SetParentScale({mirror * size, size, size});
  switch (StartPos) {
    case CameraStartPos::SELF: {
      // While the owner's figure isn't shown, its position is corrected along the up axis by
      // kHiddenDepth.
      const float depth = Owner() && !Owner()->IsShow() ? OrmunActorCtrl::kHiddenDepth : 0;
      Module().SetParentPos(owner.Position() + engine::kUp * depth);
      Quaternion rotation = owner.Rotation() * turn;
      // Left out when owner and target are the same, since a zero way has no direction to turn to.
      if (&target != &owner) rotation = rotation * engine::FromTo(owner.Forward(), way);
      Module().SetParentRot(rotation);
      break;
    }
    case CameraStartPos::SELF_NO_ROTATE:
      Module().SetParentPos(owner.Position());
      Module().SetParentRot(owner.Rotation() * turn);
      break;
    case CameraStartPos::TARGET:
      Module().SetParentPos(target.Position());
      Module().SetParentRot(target.Rotation() * turn);
      break;
    case CameraStartPos::SELF_CENTER: Module().SetParentPos(MiddleOf(Owner())); break;
    case CameraStartPos::TARGET_CENTER: Module().SetParentPos(MiddleOf(Target())); break;
  }
  from_ = Module().ParentPos();
  const float distance = OrmunBattleFormation::Instance().DefaultDis;
  // Ends DefaultDis short of the target: with 10 between them and a distance of 3, the parent
  // travels 7. If they are already closer than that, it stays where it is.
  to_ = from_ + engine::Normalized(way) * std::max(0.0f, glm::length(way) - distance);
}

void OrmunCmtCameraAnim::Lead() {
  const float end = Length() - ThirdTime;
  if (StartPos != CameraStartPos::SELF || elapsed_ <= FirstTime || elapsed_ >= end) return;
  Module().SetParentPos(engine::Lerp(from_, to_, (elapsed_ - FirstTime) / (end - FirstTime)));
}

// Replaces the lending of CameraStep::Pause: the clip is frozen at speed 0 and the camera stays
// with this step.
void OrmunCmtCameraAnim::Pause(bool paused) {
  engine::ClipPlayer* player = HasCamera() ? Player() : nullptr;
  if (engine::ClipState* clip = player ? player->Find(kClip) : nullptr) clip->speed = paused ? 0 : 1;
}

// Doesn't restore the camera itself. That is left to the callback that OnPlay gave to the module
// under the same id.
void OrmunCmtCameraAnim::OnStop(bool /*force*/) { Module().StopCameraAnim(InstanceId()); }

// Starts from the present stand and puts back only the parent, its scale and the camera's
// position; whatever else a stand holds keeps its present value.
void OrmunCmtCameraAnim::PutBack() {
  if (engine::ClipPlayer* player = Player()) player->Remove(kClip);
  CameraModule::Stand stand = Module().GetStand();
  stand.parent = before_.parent;
  stand.parent_scale = before_.parent_scale;
  stand.camera.position = before_.camera.position;
  Module().SetStand(stand);
}

// ---- To somebody.

bool OrmunCmtCameraFocus::CanBegin() const {
  // The CENTER choices need an actor and not just an object, because the side is read from its
  // ForceID.
  switch (TargetPos) {
    case CameraTargetPos::SELF: return OwnerObject();
    case CameraTargetPos::TARGET: return TargetObject();
    case CameraTargetPos::SELF_CENTER: return Owner();
    default: return Target();
  }
}

void OrmunCmtCameraFocus::OnPlay() {
  Take();
  before_ = Module().ParentPos();
  // The goal is fixed here, so the camera doesn't follow somebody who moves during the step.
  switch (TargetPos) {
    case CameraTargetPos::SELF: goal_ = OwnerObject()->Position(); break;
    case CameraTargetPos::TARGET: goal_ = TargetObject()->Position(); break;
    case CameraTargetPos::SELF_CENTER: goal_ = MiddleOf(Owner()); break;
    case CameraTargetPos::TARGET_CENTER: goal_ = MiddleOf(Target()); break;
  }
}

void OrmunCmtCameraFocus::Lead() {
  if (const auto part = ThereAndBack(FirstTime, ThirdTime)) Module().SetParentPos(engine::Lerp(before_, goal_, *part));
}

void OrmunCmtCameraFocus::PutBack() { Module().SetParentPos(before_); }

// ---- Nearer and farther.

void OrmunCmtCameraNearFar::OnPlay() {
  const engine::Camera* camera = Module().GetCamera();
  Take();
  // Both are set to the same position, so that without a camera the step moves nothing.
  before_ = goal_ = Module().Pos();
  if (!camera) return;
  const SceneObject &owner = *OwnerObject(), &target = TargetObject() ? *TargetObject() : owner;
  const Vector3 middle = (owner.Position() + target.Position()) / 2.0f;
  // The offset is in the camera's own axes: sideways by as much as the middle of the fighters is
  // off its centre, then OffsetY up and Distance along its view. If the middle is 2 to the right,
  // the camera moves 2 to the right.
  goal_ += Module().Rot() * Vector3(camera->object().ToLocal(middle).x, OffsetY, Distance);
}

void OrmunCmtCameraNearFar::Lead() {
  if (const auto part = ThereAndBack(FirstTime, ThirdTime)) Module().SetPos(engine::Lerp(before_, goal_, *part));
}

void OrmunCmtCameraNearFar::PutBack() { Module().SetPos(before_); }

// ---- Around.

Quaternion OrmunCmtCameraRotate::Goal() const {
  switch (RotateType) {
    case CameraRotateType::ROTATE_TO: return engine::FromEuler(m_kRotate);
    case CameraRotateType::ROTATE_BY: return engine::FromEuler(m_kRotate) * before_;
    default: {
      const Vector3 way = TargetObject()->Position() - position_before_;
      const float yaw = engine::ToEuler(engine::FromTo(before_ * engine::kForward, way)).y;
      return engine::FromAxis(engine::kUp, yaw) * before_;
    }
  }
}

bool OrmunCmtCameraRotate::CanBegin() const {
  const bool turns_there = m_eRotationAxis == RotationAxisType::Camera;
  return (turns_there || Actor(m_eRotationAxis == RotationAxisType::Target)) &&
         (RotateType != CameraRotateType::ROTATE_TO_TARGET || TargetObject());
}

void OrmunCmtCameraRotate::OnPlay() {
  // Cleared first, as it may still hold the pivot of an earlier run.
  pivot_ = nullptr;
  if (m_eRotationAxis != RotationAxisType::Camera)
    pivot_ = Actor(m_eRotationAxis == RotationAxisType::Target)->GetRoot(m_eEffectNode);
  Take();
  before_ = Module().Rot();
  position_before_ = Module().Pos();
  goal_ = Goal();
  if (pivot_) radius_ = glm::distance(position_before_, pivot_->Position());
}

// Without a pivot the camera turns on the spot. With one it circles: it is set radius_ behind the
// pivot along the new view, so the pivot stays in the centre, also when it moves. Where
// ThereAndBack gives no value, 1 keeps the camera at the goal.
void OrmunCmtCameraRotate::Lead() {
  const Quaternion rotation = engine::Nlerp(before_, goal_, ThereAndBack(FirstTime, ThirdTime).value_or(1));
  if (!pivot_) return Module().SetRot(rotation);
  const Vector3 look = rotation * engine::kForward;
  Module().SetPos(pivot_->Position() - look * radius_);
  Module().SetRot(engine::LookRotation(look));  // upright
}

void OrmunCmtCameraRotate::PutBack() {
  Module().SetPos(position_before_);
  Module().SetRot(before_);
}

// ---- What it does on the side.

void OrmunCmtCameraScale::OnPlay() {
  loan_ = CameraLoan::Take<ZoomLoan>();
  // Otherwise a second run would return from the zoom of the first.
  turned_at_.reset();
}

void OrmunCmtCameraScale::OnGo(float /*seconds*/) {
  if (!loan_->IsHere()) return;
  // With both durations at 0, half the step goes there and half goes back. With 0.5 each and a
  // Length of 2, a zoom from 60 to 40 is at 50 after 0.25, holds 40 from 0.5 to 1.5, and is at 50
  // again at 1.75.
  const bool has_times = FirstMotionDuration != 0 || LastMotionDuration != 0;
  const float there = has_times ? FirstMotionDuration : Length() / 2;
  const float back = has_times ? LastMotionDuration : Length() / 2;
  const float before = loan_->fov_before, turn = Length() - back;
  if (elapsed_ >= turn && back > 0) {
    // The way back begins at the value reached by then, so nothing jumps if the two durations
    // overlap and Fov was never reached. With a back of 0 this branch is skipped, which also
    // avoids dividing by zero.
    if (!turned_at_) turned_at_ = Module().Fov;
    Module().Fov = engine::Lerp(*turned_at_, before, (elapsed_ - turn) / back);
  } else {
    Module().Fov = elapsed_ < there ? engine::Lerp(before, Fov, elapsed_ / there) : Fov;
  }
}

void OrmunCmtCameraShake::OnPlay() {
  loan_ = CameraLoan::Take<CameraLoan>();
  shake_.AddTimer(std::make_shared<CameraShakeTimer>(0, Length(), ShakeType, Amplitude, Frequency, Acceleration));
}

void OrmunCmtCameraShake::OnGo(float seconds) {
  // The shake is cleared while the loan is away, not held. Only OnPlay adds a timer, so it doesn't
  // resume within the run.
  if (loan_->IsHere())
    shake_.OnUpdate(seconds);
  else
    shake_.Clear();
}

void OrmunCmtCameraFollow::OnPlay() { OrmunBattleEngine::CameraLookAtActor(Owner(), false); }
// Looks at the owner again after a pause, as the camera may have been pointed elsewhere meanwhile.
void OrmunCmtCameraFollow::Pause(bool paused) {
  if (!paused) OnPlay();
}
void OrmunCmtCameraFollow::OnStop(bool /*force*/) { OrmunBattleEngine::CameraLookAtPos(3, false); }

// ---- Templates.

void OrmunCmtCameraAnim::Describe(TypeOf<OrmunCmtCameraAnim>& type) {
  using Self = OrmunCmtCameraAnim;
  DescribeBase(type).Field<&Self::StartPos>().Field<&Self::m_kAnimClip>().Field<&Self::MirrorCamera>();
}

void OrmunCmtCameraFocus::Describe(TypeOf<OrmunCmtCameraFocus>& type) {
  DescribeBase(type).Field<&OrmunCmtCameraFocus::TargetPos>();
}

void OrmunCmtCameraNearFar::Describe(TypeOf<OrmunCmtCameraNearFar>& type) {
  DescribeBase(type).Field<&OrmunCmtCameraNearFar::OffsetY>().Field<&OrmunCmtCameraNearFar::Distance>();
}

void OrmunCmtCameraRotate::Describe(TypeOf<OrmunCmtCameraRotate>& type) {
  using Self = OrmunCmtCameraRotate;
  DescribeBase(type)
      .Field<&Self::RotateType>()
      .Field<&Self::m_kRotate>()
      .Field<&Self::m_eRotationAxis>()
      .Field<&Self::m_eEffectNode>();
}

void OrmunCmtCameraScale::Describe(TypeOf<OrmunCmtCameraScale>& type) {
  using Self = OrmunCmtCameraScale;
  // Names OrmunCmtBase directly and not through DescribeBase, as the shake below does, since its
  // times are its own fields.
  type.Base<OrmunCmtBase>()
      .Field<&Self::Fov>()
      .Field<&Self::FirstMotionDuration>()
      .Field<&Self::LastMotionDuration>();
}

void OrmunCmtCameraShake::Describe(TypeOf<OrmunCmtCameraShake>& type) {
  using Self = OrmunCmtCameraShake;
  type.Base<OrmunCmtBase>()
      .Field<&Self::ShakeType>()
      .Field<&Self::Amplitude>()
      .Field<&Self::Frequency>()
      .Field<&Self::Acceleration>();
}

}  // namespace pelm
