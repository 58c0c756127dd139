#pragma once

#include "battle/timeline/ormun_cmt_base.h"

namespace pelm {

/// The fighter goes somewhere in a straight line. However the step ends, the fighter is there then.
class MoveStep : public OrmunCmtBase {
 public:
  float Acceleration = 0;  // above 1: a slow start, below 1: a fast one; 0 is an even pace

  void Stop(bool force) override;  // also without having begun

 protected:
  engine::Vector3 from_{0, 0, 0}, to_{0, 0, 0};

 private:
  bool CanBegin() const override { return OwnerObject(); }
  void OnGo(float seconds) override;
};

enum class MovePosType { SELF, TARGET, FORMATION, TARGET_FRONT };

/// To a place that is decided when the timeline begins.
class OrmunCmtMove : public MoveStep {
 public:
  /// From where the offset counts: the fighter, the target as seen from the fighter, the middle of the target's
  /// side, or the target as it stands.
  MovePosType PosType = MovePosType::TARGET;
  engine::Vector3 OffsetPos{0, 0, 0};

  static void Describe(engine::TypeOf<OrmunCmtMove>& type);

 private:
  void OnInit() override;
  engine::Vector3 Goal() const;
};

/// Back to where the fighter stood when the timeline began.
class OrmunCmtReturn : public MoveStep {
 public:
  static void Describe(engine::TypeOf<OrmunCmtReturn>& type);

 private:
  void OnInit() override;
  void OnPlay() override;
};

/// The fighter turns round and round, and then stands as when the timeline began.
class OrmunCmtRotate : public OrmunCmtBase {
 public:
  float RotateSpeed = 180;  // degrees a second
  float Acceleration = 90;  // more of them with every second

  static void Describe(engine::TypeOf<OrmunCmtRotate>& type);

 private:
  bool CanBegin() const override { return OwnerObject(); }
  void OnInit() override;
  void OnGo(float seconds) override;
  void OnStop(bool force) override;

  engine::Quaternion before_ = engine::kNoRotation;  // the run, for another step may turn the fighter too
};

/// The fighter turns to the target, and back.
class OrmunCmtTurnTo : public OrmunCmtBase {
 public:
  float FirstTime = 0, ThirdTime = 0;  // seconds there and back

  static void Describe(engine::TypeOf<OrmunCmtTurnTo>& type);

 private:
  bool CanBegin() const override { return OwnerObject() && TargetObject(); }
  void OnPlay() override;
  void OnGo(float seconds) override;
  void OnStop(bool force) override;

  engine::Quaternion before_ = engine::kNoRotation, turned_ = engine::kNoRotation;
};

/// The whole game slows down, or hurries.
class OrmunCmtTimeScale : public OrmunCmtBase {
 public:
  float TimeScaleRate = 0;             // of the game's usual pace; it never stands still
  float FirstTime = 0, ThirdTime = 0;  // seconds there and back

  void Pause(bool paused) override;
  static void Describe(engine::TypeOf<OrmunCmtTimeScale>& type);

 private:
  void OnPlay() override { elapsed_ = 0; }
  void OnGo(float seconds) override;
  void OnStop(bool force) override;

  float before_pause_ = 1;
};

}  // namespace pelm
