/*
 * Moves and turns the fighter during a timeline, and changes the pace of the game's clock. Steps
 * that need a start or a goal note it when the timeline begins or when they begin themselves; OnGo
 * then works out the state for the time that has passed. Stopping always writes a definite end:
 * the goal for moves, the former rotation for turns, the game's own pace for the clock.
 */
#include "battle/timeline/steps/move_steps.h"

#include <cmath>

#include "battle/ormun_battle_formation.h"
#include "engine/base/clock.h"
#include "engine/object/scene_object.h"
#include "framework/game_clock.h"

namespace pelm {

using engine::Quaternion;
using engine::SceneObject;
using engine::The;
using engine::TypeOf;
using engine::Vector3;

// ---- Where the fighter goes.

void MoveStep::OnGo(float /*seconds*/) {
  if (!OwnerObject()) return;
  // A step without length takes the second branch, since 0 < 0 is false, so nothing is divided by
  // zero.
  const float part = elapsed_ < Length() ? elapsed_ / Length() : 1;
  // With an Acceleration of 2, half the time gives 0.5 * 0.5, a quarter of the way. 0 is handled
  // apart because any part to the power of 0 is 1, which would be the goal at once.
  OwnerObject()->SetPosition(engine::Lerp(from_, to_, Acceleration == 0 ? part : std::pow(part, Acceleration)));
}

void MoveStep::Stop(bool force) {
  OrmunCmtBase::Stop(force);
  if (OwnerObject()) OwnerObject()->SetPosition(to_);
}

void OrmunCmtMove::OnInit() {
  from_ = OwnerObject()->Position();
  // Goal reads from_, so from_ has to be set first.
  to_ = Goal();
}

Vector3 OrmunCmtMove::Goal() const {
  const SceneObject& owner = *OwnerObject();
  const SceneObject* target = TargetObject();
  if (PosType == MovePosType::SELF) return from_ + owner.DirectionToWorld(OffsetPos);
  // Without a target only SELF has a goal of its own; the other types keep the fighter in place.
  if (!target) return from_;
  switch (PosType) {
    case MovePosType::TARGET:
      // The offset is turned to the line from the target to the fighter, so it means the same from
      // whichever side the fighter comes.
      return target->Position() + engine::LookRotation(from_ - target->Position()) * OffsetPos;
    case MovePosType::FORMATION: {
      if (!Target() || !Owner()) return from_;
      // The target's force picks the centre, the fighter's force the sign. For a force other than
      // 1, an offset of (2, 1, 3) becomes (-2, 1, -3); the height stays.
      const float side = Owner()->ForceID == 1 ? 1 : -1;
      return OrmunBattleFormation::Instance().GetFormationCenterPos(Target()->ForceID) +
             OffsetPos * Vector3(side, 1, side);
    }
    default: return target->Position() + target->DirectionToWorld(OffsetPos);
  }
}

void OrmunCmtReturn::OnInit() { to_ = OwnerObject()->Position(); }
// Taken only now, because other steps may have moved the fighter since OnInit noted the goal.
void OrmunCmtReturn::OnPlay() { from_ = OwnerObject()->Position(); }

// ---- How the fighter turns.

void OrmunCmtRotate::OnInit() { before_ = OwnerObject()->Rotation(); }

void OrmunCmtRotate::OnGo(float seconds) {
  SceneObject* owner = OwnerObject();
  if (!owner) return;
  // With the default values, a frame of 0.1 seconds after 0.9 turns by 0.1 * (180 + 1.0 * 90) = 27
  // degrees.
  const float degrees = seconds * (RotateSpeed + (elapsed_ + seconds) * Acceleration);
  owner->SetLocalRotation(owner->LocalRotation() * engine::FromAxis(engine::kUp, degrees));
}

void OrmunCmtRotate::OnStop(bool /*force*/) {
  if (OwnerObject()) OwnerObject()->SetRotation(before_);
}

void OrmunCmtTurnTo::OnPlay() {
  const SceneObject &owner = *OwnerObject(), &target = *TargetObject();
  before_ = owner.Rotation();
  turned_ = before_ * engine::FromTo(owner.Forward(), target.Position() - owner.Position());
}

void OrmunCmtTurnTo::OnGo(float /*seconds*/) {
  // Where ThereAndBack has no answer, as at the very start with a FirstTime of 0, the fighter is
  // fully turned.
  const float part = ThereAndBack(FirstTime, ThirdTime).value_or(1);
  if (OwnerObject()) OwnerObject()->SetRotation(engine::Nlerp(before_, turned_, part));
}

void OrmunCmtTurnTo::OnStop(bool /*force*/) {
  if (OwnerObject()) OwnerObject()->SetRotation(before_);
}

// ---- How fast everything goes.

void OrmunCmtTimeScale::OnGo(float /*seconds*/) {
  constexpr float kSlowest = 0.05f;  // the step itself goes by this time, and has to end
  if (const auto part = ThereAndBack(FirstTime, ThirdTime)) {
    // At a TimeScaleRate of 0 the middle of the step would give 0, and the floor makes it 0.05.
    const float rate = std::max(kSlowest, engine::Lerp(1.0f, TimeScaleRate, *part));
    The<engine::Clock>().SetTimeScale(OfVisit<GameClock>().time_scale * rate);
  }
}

void OrmunCmtTimeScale::Pause(bool paused) {
  auto& clock = The<engine::Clock>();
  // Pauses have to alternate with resumes: a second pause in a row would note the 1 that the first
  // one set.
  if (paused) before_pause_ = clock.TimeScale();
  clock.SetTimeScale(paused ? 1 : before_pause_);
}

void OrmunCmtTimeScale::OnStop(bool /*force*/) { The<engine::Clock>().SetTimeScale(OfVisit<GameClock>().time_scale); }

// ---- Templates.

void OrmunCmtMove::Describe(TypeOf<OrmunCmtMove>& type) {
  using Self = OrmunCmtMove;
  // The base named here is OrmunCmtBase and not MoveStep, so the Acceleration of MoveStep has to
  // be listed again.
  type.Base<OrmunCmtBase>().Field<&Self::PosType>().Field<&Self::OffsetPos>().Field("Acceleration",
                                                                                    &MoveStep::Acceleration);
}

void OrmunCmtReturn::Describe(TypeOf<OrmunCmtReturn>& type) {
  type.Base<OrmunCmtBase>().Field("Acceleration", &MoveStep::Acceleration);
}

void OrmunCmtRotate::Describe(TypeOf<OrmunCmtRotate>& type) {
  type.Base<OrmunCmtBase>().Field<&OrmunCmtRotate::RotateSpeed>().Field<&OrmunCmtRotate::Acceleration>();
}

void OrmunCmtTurnTo::Describe(TypeOf<OrmunCmtTurnTo>& type) {
  type.Base<OrmunCmtBase>().Field<&OrmunCmtTurnTo::FirstTime>().Field<&OrmunCmtTurnTo::ThirdTime>();
}

void OrmunCmtTimeScale::Describe(TypeOf<OrmunCmtTimeScale>& type) {
  using Self = OrmunCmtTimeScale;
  type.Base<OrmunCmtBase>().Field<&Self::TimeScaleRate>().Field<&Self::FirstTime>().Field<&Self::ThirdTime>();
}

}  // namespace pelm
