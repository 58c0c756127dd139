#pragma once

#include <functional>
#include <optional>
#include <string>

#include "actor/doll/head_bubbles.h"
#include "actor/doll/walk_sound.h"
#include "engine/math/math.h"
#include "engine/object/behaviour.h"

namespace engine {
class Agent;
class Collider;
}  // namespace engine

namespace pelm {

class DollControl;

/// Walks a doll about: to a point, after somebody, or by the joystick. Its scene hears where it sets out and arrives,
/// and, of the own player, which areas it enters and leaves.
///
/// It stands on the doll's object, beside an Agent.
class PlayerMoveController : public engine::Behaviour {
 public:
  using Moved = std::function<void(PlayerMoveController& self, engine::Vector3 position, engine::SceneObject* target)>;

  int PlayerID = 0;
  Moved StartMoveFunc, StopMoveFunc;  // the target is that of GotoTargetObj
  std::function<void(engine::Collider&area)> EnterAreaFunc, ExitAreaFunc;
  /// Called inside the area of an event node when the player steps in front of the node, or out of there again.
  std::function<void(engine::Collider& area, bool isInFront)> StayAreaFunc;
  float ForwardHalfAngle = 60;  // degrees to each side that count as in front

  void Init();                // begins anew after Release
  DollControl* PlayerDoll();  // null if it isn't on a doll

  // ---- Walking. These return false if no walk begins.
  bool GotoTarget(engine::Vector3 target, bool sample, bool& alreadyThere);  // sample: to the ground near the target
  bool GotoTargetObj(engine::SceneObject& target, bool sample, bool& alreadyThere);
  void SetTagetObj(engine::SceneObject* target);
  engine::SceneObject* MoveTargetObj() const { return target_.Get(); }
  void SetTargetDirection(engine::Vector3 offset);  // steps so far at once
  void StopWalk();                                  // the own player forgets its way
  void StopMove();
  void StopWalkAni();
  bool IsWalkingAniPlay() const { return is_walking_; }
  float remainingDistance() const;

  void SetStopDistance(float distance);  // only while the agent is active
  void SetPlayerSpeed(float speed, float acceleration);
  /// Steps by joystick follow the frame's time, or have always the same length.
  void SetPlayerMoveInfo(bool useTimeDelta, float movePerFrame);

  engine::Ref<engine::SceneObject> PetTarget;     // the object that it follows
  engine::Ref<PlayerMoveController> PetMoveCtrl;  // of the own pet, whose collider doesn't count as an area

  bool IsJoyStickMode = false;             // the joystick moves it
  bool IsJoyStickStop = false;             // the joystick has no effect for now
  bool IsCanJoyStickUntilAutoGoto = true;  // the joystick has no effect during a walk to a target

  // ---- What it is.
  void SetIsOwePlayer(bool own);
  void UpdateCapsuleCollider();  // as high as the figure
  void SetPlayerName(const std::string& name, bool attachToHeadMark, float viewLength, float viewBound);
  void SetPlayerHeadWord(const std::string& text, float duration, bool rotateSameCamera, bool lower, float viewLength,
                         float viewBound);
  BubbleInfo* BubblePlayerName() const { return bubbles_.Name(); }
  BubbleInfo* BubbleHeadWord() const { return bubbles_.Word(); }
  void SetShowState(bool show);  // also of a figure that is still loading

  void Release(bool delayed);

  static void Describe(engine::TypeOf<PlayerMoveController>& type);

 private:
  void OnStart() override { Init(); }
  void Update() override;
  void OnDisable() override;
  void OnDestroy() override;
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerStay(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

  bool CanWalk() const;
  void ShapeAgent();
  bool FollowJoystick();
  bool FollowMaster();
  void FollowWay();
  void Arrive();
  void StartWalkAni();
  float StepLength() const;
  HeadBubbles::Place HeadPlace(float viewLength, float viewBound);
  void Tell(const Moved& listener);
  bool IsFigure(const engine::Collider& other);

  engine::Ref<DollControl> doll_;
  engine::Ref<engine::Agent> agent_;
  bool is_ready_ = false;
  bool is_own_ = false;

  float speed_ = 3.5f, acceleration_ = 8, stop_distance_ = 3;
  bool uses_frame_time_ = false;
  float step_time_ = 0.018f;

  engine::Ref<engine::SceneObject> target_;
  bool is_walking_ = false;
  bool is_sent_ = false;     // it walks to a target
  bool is_steered_ = false;  // step by step: by the joystick, or after its master
  std::optional<bool> told_in_front_;
  WalkSound sound_;
  HeadBubbles bubbles_;
};

}  // namespace pelm
