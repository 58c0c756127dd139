#pragma once

#include "actor/camera/camera_shake_timer.h"
#include "battle/camera/camera_loan.h"
#include "battle/timeline/ormun_cmt_base.h"
#include "engine/animation/clip.h"
#include "framework/timers/timer_mgr.h"

namespace pelm {

/// A step that leads the camera itself, from Take to its end, or until the scene has another one.
class CameraStep : public OrmunCmtBase {
 public:
  float FirstTime = 0, ThirdTime = 0;  // seconds there and back

  void Pause(bool paused) override;

 protected:
  void Take();
  void GiveBack();
  bool HasCamera() const { return loan_ && loan_->IsHere(); }

  // Only while it has the camera.
  virtual void Lead() = 0;     // once a frame
  virtual void PutBack() = 0;  // what it has changed, for others may go on with the camera

  void OnStop(bool /*force*/) override { GiveBack(); }

  template <class Step>
  static engine::TypeOf<Step>& DescribeBase(engine::TypeOf<Step>& type) {
    return type.template Base<OrmunCmtBase>()
        .Field("FirstTime", &CameraStep::FirstTime)
        .Field("ThirdTime", &CameraStep::ThirdTime);
  }

 private:
  void OnGo(float /*seconds*/) override {
    if (HasCamera()) Lead();
  }

  std::shared_ptr<RigLoan> loan_;
};

enum class CameraStartPos { SELF, TARGET, SELF_CENTER, TARGET_CENTER, SELF_NO_ROTATE };

/// The camera flies as a clip says, seen from the fighter or whoever it is about. Only one can be under way: it ends when
/// another begins.
class OrmunCmtCameraAnim : public CameraStep {
 public:
  CameraStartPos StartPos = CameraStartPos::SELF;
  std::shared_ptr<engine::Clip> m_kAnimClip;
  bool MirrorCamera = true;  // for the other side

  void Pause(bool paused) override;
  static void Describe(engine::TypeOf<OrmunCmtCameraAnim>& type);

 private:
  bool CanBegin() const override;
  void OnPlay() override;
  void Lead() override;
  void PutBack() override;
  void OnStop(bool force) override;
  void PlaceParent(float mirror);

  CameraModule::Stand before_;
  engine::Vector3 from_{0, 0, 0}, to_{0, 0, 0};  // it follows the fighter to the target
};

enum class CameraTargetPos { SELF, TARGET, SELF_CENTER, TARGET_CENTER };

/// The camera goes along to somebody, with all its distance.
class OrmunCmtCameraFocus : public CameraStep {
 public:
  CameraTargetPos TargetPos = CameraTargetPos::SELF;

  static void Describe(engine::TypeOf<OrmunCmtCameraFocus>& type);

 private:
  bool CanBegin() const override;
  void OnPlay() override;
  void Lead() override;
  void PutBack() override;

  engine::Vector3 before_{0, 0, 0}, goal_{0, 0, 0};
};

/// It goes nearer to the two, or away from them.
class OrmunCmtCameraNearFar : public CameraStep {
 public:
  float OffsetY = 0, Distance = 0;  // up and forward, as the camera sees it

  static void Describe(engine::TypeOf<OrmunCmtCameraNearFar>& type);

 private:
  bool CanBegin() const override { return OwnerObject(); }
  void OnPlay() override;
  void Lead() override;
  void PutBack() override;

  engine::Vector3 before_{0, 0, 0}, goal_{0, 0, 0};
};

enum class CameraRotateType { ROTATE_TO, ROTATE_BY, ROTATE_TO_TARGET };
enum class RotationAxisType { Camera, Self, Target };

/// It turns where it is, or walks around a place of a figure.
class OrmunCmtCameraRotate : public CameraStep {
 public:
  CameraRotateType RotateType = CameraRotateType::ROTATE_TO;
  engine::Vector3 m_kRotate{0, 0, 0};  // degrees
  RotationAxisType m_eRotationAxis = RotationAxisType::Camera;
  RootType m_eEffectNode = RootType::ROOT;  // the place that it walks around

  static void Describe(engine::TypeOf<OrmunCmtCameraRotate>& type);

 private:
  bool CanBegin() const override;
  void OnPlay() override;
  void Lead() override;
  void PutBack() override;
  engine::Quaternion Goal() const;

  engine::Ref<engine::SceneObject> pivot_;  // null: it turns where it is
  float radius_ = 0;
  engine::Vector3 position_before_{0, 0, 0};
  engine::Quaternion before_ = engine::kNoRotation, goal_ = engine::kNoRotation;
};

/// It zooms. Without times it takes half of its length there, and half of it back.
class OrmunCmtCameraScale : public OrmunCmtBase {
 public:
  float Fov = 1;                                         // degrees
  float FirstMotionDuration = 0, LastMotionDuration = 0;  // seconds there and back

  static void Describe(engine::TypeOf<OrmunCmtCameraScale>& type);

 private:
  void OnPlay() override;
  void OnGo(float seconds) override;
  void OnStop(bool /*force*/) override { loan_ = nullptr; }

  std::shared_ptr<ZoomLoan> loan_;
  std::optional<float> turned_at_;  // where the way back began
};

class OrmunCmtCameraShake : public OrmunCmtBase {
 public:
  eShakeType ShakeType = eShakeType::UpAndDown;
  float Amplitude = 1, Frequency = 1, Acceleration = 0;  // see CameraShakeTimer

  static void Describe(engine::TypeOf<OrmunCmtCameraShake>& type);

 private:
  void OnPlay() override;
  void OnGo(float seconds) override;
  void OnStop(bool /*force*/) override { shake_.Clear(); }

  std::shared_ptr<CameraLoan> loan_;
  TimerMgr shake_;
};

/// The rig keeps the fighter in view.
class OrmunCmtCameraFollow : public OrmunCmtBase {
 public:
  void Pause(bool paused) override;
  static void Describe(engine::TypeOf<OrmunCmtCameraFollow>& type) { type.Base<OrmunCmtBase>(); }

 private:
  bool CanBegin() const override { return Owner(); }
  void OnPlay() override;
  void OnStop(bool force) override;
};

}  // namespace pelm
