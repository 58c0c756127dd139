/*
 * Runs the life of one timeline step: Init looks up the actors and resets the time, Play starts
 * it, Go advances it and Stop ends it. The timeline makes these calls, and the virtual On...
 * functions do the real work. CanBegin is asked both in Init and in Play, because what a step
 * needs may vanish in between.
 */
#include "battle/timeline/ormun_cmt_base.h"

#include "battle/timeline/ormun_cmt_time_line_ctrl.h"
#include "battle/timeline/there_and_back.h"
#include "config/log/debug_log.h"
#include "engine/object/scene_object.h"

namespace pelm {

using engine::SceneObject;

void OrmunCmtBase::Init(OrmunCmtTimeLineCtrl& timeline) {
  is_playing_ = false;
  elapsed_ = 0;
  timeline_ = timeline;
  const SceneObject* owner = OwnerObject();
  owner_ = owner ? owner->Get<OrmunActorCtrl>() : nullptr;
  if (!owner) {
    DebugLog::LogErrorFormat("[OrmunCmtAnimation.Play]no OwnerActor on OrmunCmtTimeLineCtrl");
  } else if (!owner_) {
    DebugLog::LogErrorFormat("[OrmunCmtAnimation.Play]no OrmunActorCtrl on OwnerActor");
  } else {
    const SceneObject* target = TargetObject();
    target_ = target ? target->Get<OrmunActorCtrl>() : nullptr;
  }
  if (CanBegin()) OnInit();
}

void OrmunCmtBase::Play() {
  if (!CanBegin()) return;
  is_playing_ = true;
  try {
    OnPlay();
  } catch (...) {
    is_playing_ = false;  // it has never begun
    throw;
  }
}

void OrmunCmtBase::Go(float seconds) {
  OnGo(seconds);
  // Added after OnGo, so the first call sees 0.
  elapsed_ += seconds;
}

void OrmunCmtBase::Stop(bool force) {
  // The flag is cleared before OnStop, so a nested or repeated Stop does nothing.
  if (std::exchange(is_playing_, false)) OnStop(force);
}

SceneObject* OrmunCmtBase::OwnerObject() const { return timeline_->OwnerActor.Get(); }
SceneObject* OrmunCmtBase::TargetObject() const { return timeline_->TargetActor.Get(); }

std::optional<float> OrmunCmtBase::ThereAndBack(float there, float back) const {
  return pelm::ThereAndBack(elapsed_, Length(), there, back);
}

void OrmunCmtBase::Describe(engine::TypeOf<OrmunCmtBase>& type) {
  type.Field<&OrmunCmtBase::Start>().Field<&OrmunCmtBase::End>();
}

}  // namespace pelm
