#pragma once

#include <functional>
#include <string>
#include <vector>

#include "battle/timeline/ormun_cmt_base.h"
#include "framework/timers/timer_mgr.h"
#include "render/effects.h"
#include "ui/item_template.h"

namespace pelm {

/// Halts everything that moves in an effect, and lets it go on at its own pace.
class EffectBrake {
 public:
  void SetPauseSpeeds(const engine::SceneObject& effect, bool pause);
  void Resume();

 private:
  std::vector<std::function<void()>> resume_;  // empty unless it is halted
};

/// A step that shows an effect. Each has a pool of its own, so that it never waits for one.
class EffectStep : public OrmunCmtBase {
 public:
  ItemTemplate Prefab;
  float DelayReleaseTime = 0;  // seconds in which it fades when the step ends

  std::string GetPrefabName() const override { return Prefab ? Prefab->name : ""; }
  void PreloadSync() override;
  void Pause(bool paused) override;

 protected:
  /// An effect that is ready for its place; nullptr without a template.
  engine::SceneObject* Create(EffectSettings settings = {});
  engine::SceneObject* Effect() const;
  void OnStop(bool force) override;  // no new particles come, and then it goes
  void OnDestroy() override;

  template <class Step>
  static void DescribeBase(engine::TypeOf<Step>& type) {
    type.template Base<OrmunCmtBase>().Field("Prefab", &EffectStep::Prefab);
  }

 private:
  std::string PoolName() const { return GetPrefabName() + std::to_string(InstanceId()); }

  Lent<PoolCtrl> effect_;
  EffectBrake brake_;
};

enum class eEffectTarget { SELF, TARGET };

/// On a figure, at one of its places.
class OrmunCmtEffectOnNode : public EffectStep {
 public:
  eEffectTarget EffectTarget = eEffectTarget::SELF;
  RootType EffectNode = RootType::ROOT;
  bool IsFollow = false;    // it goes along with that place
  bool IsResetRot = false;  // it turns with that place

  void Show(bool show) override;
  static void Describe(engine::TypeOf<OrmunCmtEffectOnNode>& type);

 private:
  bool CanBegin() const override { return OwnerObject() && Actor(EffectTarget == eEffectTarget::TARGET); }
  void OnPlay() override;
  void OnStop(bool force) override;
};

enum class EffectPosType {
  SELF_COLUMN,
  SELF_ROW_CENTER,
  SELF_FORMATION_CENTER,
  TARGET_COLUMN,
  TARGET_ROW_CENTER,
  TARGET_FORMATION_CENTER,
  SCENE_CENTER,
};

/// At a place of the battle.
class OrmunCmtEffectOnPos : public EffectStep {
 public:
  EffectPosType PosType = EffectPosType::TARGET_FORMATION_CENTER;
  bool IsScale = true;  // as large as the fighter

  static void Describe(engine::TypeOf<OrmunCmtEffectOnPos>& type);

 private:
  bool CanBegin() const override;
  void OnPlay() override;
  engine::Vector3 Place() const;
};

/// Over the battle's panels.
class OrmunCmtUIEffect : public EffectStep {
 public:
  static void Describe(engine::TypeOf<OrmunCmtUIEffect>& type) { DescribeBase(type); }

 private:
  void OnPlay() override;
};

enum class TrackMode {
  FLY_TO_TARGET,
  FLY_TO_TARGET_ROW_CENTER,
  FLY_TO_TARGET_FORMATION_CENTER,
  POINT_TO_POINT,  // these two reach from one to the other at once, like a beam
  POINT_TO_TARGET_FORMATION_CENTER,
};

/// Something flies from the fighter to the target.
class OrmunCmtTrack : public EffectStep {
 public:
  TrackMode Mode = TrackMode::FLY_TO_TARGET;
  RootType SelfNode = RootType::ROOT, TargetNode = RootType::ROOT;
  float Acceleration = 0;

  static void Describe(engine::TypeOf<OrmunCmtTrack>& type);

 private:
  bool CanBegin() const override { return Owner() && Target(); }
  void OnPlay() override;
  void OnGo(float seconds) override { flight_.OnUpdate(seconds); }
  void OnStop(bool force) override;
  void Fly(engine::SceneObject* anchor, engine::Vector3 offset);

  TimerMgr flight_;
};

}  // namespace pelm
