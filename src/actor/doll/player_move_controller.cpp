/*
 * Picks in each frame what moves the doll: the joystick for the own player, then a master to
 * follow, then the way of its Agent. GotoTarget only gives the agent a destination; FollowWay
 * notices in a later Update that the walk has begun or ended, switches animation and sound, and
 * tells StartMoveFunc or StopMoveFunc. Three flags connect the frames: is_steered_ while steps are
 * made here with the agent stopped, is_sent_ during a walk to a target, and is_walking_ from the
 * start of the animation until the arrival. Without a doll Update moves nothing.
 */
#include "actor/doll/player_move_controller.h"

#include "actor/doll/doll_control.h"
#include "actor/figure/ormun_actor_ctrl.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/navigation/agent.h"
#include "engine/navigation/navigation.h"
#include "engine/object/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "render/audio_manager.h"
#include "script/host/call_method.h"

namespace pelm {

using engine::Agent;
using engine::Collider;
using engine::SceneObject;
using engine::The;
using engine::Vector3;

static constexpr float kReach = 10;  // how far from the ground a target may be

void PlayerMoveController::Init() {
  if (is_ready_) return;
  doll_ = object().GetBelow<DollControl>(true);
  agent_ = object().Get<Agent>();
  if (CanWalk()) ShapeAgent();
  UpdateCapsuleCollider();
  is_ready_ = true;
}

// Init returns at once while is_ready_ is set, so the flag is cleared to make it search again. As
// long as there is no doll, each call repeats the search.
DollControl* PlayerMoveController::PlayerDoll() {
  if (!doll_) {
    is_ready_ = false;
    Init();
  }
  return doll_.Get();
}

void PlayerMoveController::Release(bool delayed) {
  // Needs doll_, so it comes before that reference is emptied.
  StopWalkAni();
  bubbles_.Release(delayed);
  doll_ = nullptr;
  is_ready_ = false;
}

void PlayerMoveController::OnDisable() {
  StopWalkAni();
  if (is_own_) AudioManager::CameraModuleMode = true;  // the player hears from where the camera is again
}

void PlayerMoveController::OnDestroy() {
  // Comes before Release, whose StopWalkAni would stop the own player's sound with force; by then
  // nothing is left to stop.
  sound_.Stop(false);
  Release(false);
}

bool PlayerMoveController::CanWalk() const { return agent_ && agent_->IsActive(); }

void PlayerMoveController::ShapeAgent() {
  agent_->speed = speed_;
  agent_->acceleration = acceleration_;
  agent_->angular_speed = 1000;
  agent_->height = 1.65f;
  agent_->radius = 0.01f;
  agent_->avoidance = Agent::Avoidance::Low;
}

// ---- Every frame.

void PlayerMoveController::Update() {
  // Stands before the returns below, so that a word's time runs out even without a doll.
  bubbles_.OnUpdate(The<engine::Clock>().FrameTime());
  if (!doll_ || !doll_->ActorCtrl()) return;
  if (is_own_ && FollowJoystick()) return;
  if (!CanWalk()) return;
  ShapeAgent();
  agent_->stopping_distance = stop_distance_;
  if (PetTarget && FollowMaster()) return;
  FollowWay();
}

/// Returns whether the joystick has moved it.
bool PlayerMoveController::FollowJoystick() {
  const auto& input = The<engine::Input>();
  const Vector3 way{input.Axis("Horizontal"), 0, input.Axis("Vertical")};
  // Steering keeps the agent stopped, so one that runs again has been resumed by a new walk.
  // FollowWay, which otherwise sets is_sent_, isn't reached while the stick is held, so the flag
  // is set here and the walk can win over the stick.
  if (is_steered_ && agent_ && !agent_->IsStopped()) is_sent_ = true;  // just now, by another finger
  const bool is_busy = IsCanJoyStickUntilAutoGoto && is_sent_;
  // The squared length is compared, so a stick moved by less than about 0.1 counts as released:
  // (0.06, 0.06) gives 0.0072 and is ignored, (0.1, 0.1) gives 0.02 and moves it.
  if (glm::dot(way, way) <= 0.01f || !IsJoyStickMode || IsJoyStickStop || is_busy || !CanWalk()) {
    // When steering ends, the agent is sent to where it already stands, so that FollowWay sees an
    // arrival and StopMoveFunc is told. An agent that isn't stopped has a goal of its own, which
    // this would overwrite.
    if (std::exchange(is_steered_, false) && agent_ && agent_->IsStopped()) {
      agent_->Resume();
      const bool arrives = agent_->SetDestination(object().Position());
      if (!arrives) StopWalkAni();  // a script has taken the agent away
    }
    return false;
  }
  target_ = nullptr;
  agent_->Stop();
  if (!is_steered_ || !doll_->ActorCtrl()->Anim().IsPlayingAnim(AnimType::WALK)) StartWalkAni();
  if (!std::exchange(is_steered_, true)) CallMethod("EventManager", "OnGlobalEvent", {"OnJoystickModeBegin"});
  // The stick's vector isn't normalized, so a stick tilted halfway makes steps half as long.
  SetTargetDirection(way * StepLength());
  return true;
}

// With the initial values a step is 3.5 * 0.018 = 0.063 in each frame, whatever the frame rate. By
// frame time, a frame of 20 ms gives 3.5 * 0.02 = 0.07.
float PlayerMoveController::StepLength() const {
  return speed_ * (uses_frame_time_ ? The<engine::Clock>().FrameTime() : step_time_);
}

/// Returns whether it has made a step of its own towards its master.
bool PlayerMoveController::FollowMaster() {
  const Vector3 goal = PetTarget->Position();
  if (IsJoyStickMode) {
    const Vector3 way = goal - doll_->object().Position();
    // Near enough: returning false lets FollowWay go on to end the walk.
    if (glm::length(way) <= agent_->stopping_distance) return false;
    SetTargetDirection(engine::Normalized(way) * StepLength());
    agent_->Stop();
    is_steered_ = true;
    StartWalkAni();
    return true;
  }
  // The steps above leave the agent stopped, and it must be resumed once before it can follow a
  // destination again.
  if (std::exchange(is_steered_, false)) agent_->Resume();
  if (agent_->IsOnGround() && agent_->SetDestination(goal)) return false;
  // The agent has no way to its master, so it is put on the ground nearest to the master. The
  // doll's object and the agent both get the place, so that they agree. With no ground in reach it
  // stays where it is.
  if (const auto ground = The<engine::Navigation>().Nearest(goal, kReach)) {
    doll_->object().SetPosition(*ground);
    agent_->Warp(*ground);
  }
  return false;
}

void PlayerMoveController::FollowWay() {
  if (is_own_) {
    AudioManager::CameraModuleMode = false;
    AudioManager::SetAudioListenerPos(object().Position());
  }
  if (&doll_->object() != &object()) doll_->object().SetLocalRotation(object().LocalRotation());
  if (agent_->IsOnGround() && agent_->RemainingDistance() < agent_->stopping_distance) return Arrive();
  // is_walking_ alone isn't enough: StopWalkAni leaves it set, and another animation may have
  // taken over. In both cases the walk starts anew and StartMoveFunc is told again.
  if (is_walking_ && doll_->ActorCtrl()->Anim().IsPlayingAnim(AnimType::WALK)) return;
  StartWalkAni();
  is_sent_ = true;
  Tell(StartMoveFunc);
}

void PlayerMoveController::Arrive() {
  // This is reached in each frame spent at the goal. Once the flag and the sound are both off
  // there is nothing to end, so StopMoveFunc hears of an arrival once.
  if (!std::exchange(is_walking_, false) && !sound_.IsPlaying()) return;
  StopWalkAni();
  is_sent_ = false;
  Tell(StopMoveFunc);
}

/// The listener may be replaced while it is told.
void PlayerMoveController::Tell(const Moved& listener) {
  // The copy keeps the function alive while its own member is overwritten. doll_ must be set by
  // now; the callers have checked it.
  if (const Moved told = listener) told(*this, doll_->object().Position(), target_.Get());
}

// ---- Walking.

bool PlayerMoveController::GotoTarget(Vector3 target, bool sample, bool& alreadyThere) {
  alreadyThere = false;
  if (!CanWalk()) return false;
  if (sample) target = The<engine::Navigation>().Nearest(target, kReach).value_or(target);
  const Vector3 here = object().Position();
  const float distance = glm::distance(engine::Vector2(target.x, target.z), engine::Vector2(here.x, here.z));
  // Height doesn't count in this distance. With a stopping distance of 3, a target 3.4 away counts
  // as reached, and one 3.6 away needs a walk. As no walk begins for the near one, the own
  // player's StopMoveFunc is told here instead of by Arrive.
  if (agent_->stopping_distance + 0.5 > distance) {
    if (is_own_ && PlayerDoll()) Tell(StopMoveFunc);
    alreadyThere = true;
    return false;
  }
  if (!agent_->IsOnGround() || !agent_->SetDestination(target)) return false;
  agent_->Resume();
  object().SetForward(engine::Normalized(target - here));
  return true;
}

bool PlayerMoveController::GotoTargetObj(SceneObject& target, bool sample, bool& alreadyThere) {
  alreadyThere = false;
  if (!CanWalk()) return false;
  // Set before the call, because GotoTarget may already hand it to StopMoveFunc. The position is
  // read once, so a target that moves later isn't followed.
  target_ = target;
  return GotoTarget(target.Position(), sample, alreadyThere);
}

// Changes only what the listeners get as their target; no walk begins or ends.
void PlayerMoveController::SetTagetObj(SceneObject* target) { target_ = target; }

void PlayerMoveController::SetTargetDirection(Vector3 offset) {
  if (!CanWalk()) return;
  agent_->Move(offset);
  // A zero offset has no direction to face.
  if (offset != engine::kZero) object().SetForward(offset);
}

void PlayerMoveController::StopWalk() {
  if (agent_ && is_own_) agent_->Warp(object().Position());
}

void PlayerMoveController::StopMove() {
  if (agent_ && agent_->IsEnabled()) agent_->SetDestination(object().Position());
}

void PlayerMoveController::StartWalkAni() {
  if (!doll_ || !doll_->ActorCtrl()) return;
  is_walking_ = true;
  doll_->ActorCtrl()->PlayAnim(AnimType::WALK);
  if (is_own_) sound_.Start(*doll_->ModelObj());
}

void PlayerMoveController::StopWalkAni() {
  if (!doll_ || !doll_->ActorCtrl()) return;
  doll_->ActorCtrl()->PlayAnim(AnimType::NONE);
  if (is_own_) sound_.Stop(true);
}

float PlayerMoveController::remainingDistance() const { return agent_ ? agent_->RemainingDistance() : 0; }

void PlayerMoveController::SetStopDistance(float distance) {
  if (!CanWalk()) return;
  // Both are written, because Update copies the member into the agent and would undo a change made
  // to the agent alone.
  stop_distance_ = agent_->stopping_distance = distance;
}

void PlayerMoveController::SetPlayerSpeed(float speed, float acceleration) {
  speed_ = speed;
  acceleration_ = acceleration;
  if (CanWalk()) ShapeAgent();
}

void PlayerMoveController::SetPlayerMoveInfo(bool useTimeDelta, float movePerFrame) {
  uses_frame_time_ = useTimeDelta;
  step_time_ = movePerFrame;
}

// ---- What it is.

void PlayerMoveController::SetIsOwePlayer(bool own) {
  is_own_ = own;
  if (!own) return;
  constexpr float kHeight = 1.7f;
  object().GetOrAdd<engine::RigidBody>();
  auto& body = object().GetOrAdd<engine::CapsuleCollider>();
  body.SetRadius(0.5f);
  body.SetHeight(kHeight);
  // At half the height, so that the capsule begins at the object's origin and ends 1.7 above it.
  // UpdateCapsuleCollider replaces height and centre with those of the model's box.
  body.SetCenter({0, kHeight / 2, 0});
  body.is_trigger = true;
}

// Reads doll_ and doesn't call PlayerDoll: that would run Init, which calls this again, without
// end for an own player that has no doll. If the model has no box yet, the capsule stays as it is.
void PlayerMoveController::UpdateCapsuleCollider() {
  const SceneObject* model = is_own_ && doll_ ? doll_->ModelObj() : nullptr;
  const auto* box = model ? model->GetBelow<engine::BoxCollider>(true) : nullptr;
  auto* body = object().Get<engine::CapsuleCollider>();
  if (!box || !body) return;
  body->SetHeight(box->Size().y);
  body->SetCenter(box->Center());
}

HeadBubbles::Place PlayerMoveController::HeadPlace(float viewLength, float viewBound) {
  const DollControl* doll = PlayerDoll();
  // HPOffsetY counts in hundredths: 180 on an object scaled by 1.5 gives 1.8 * 1.5 = 2.7. Without
  // a doll the height is 0.
  const float height = doll ? static_cast<float>(doll->HPOffsetY) / 100 * object().LocalScale().y : 0;
  return {.height = height, .length = viewLength, .bound = viewBound};
}

void PlayerMoveController::SetPlayerName(const std::string& name, bool attachToHeadMark, float viewLength,
                                         float viewBound) {
  HeadBubbles::Place place = HeadPlace(viewLength, viewBound);
  place.is_on_head = attachToHeadMark;
  bubbles_.SetName(object(), name, place);
}

void PlayerMoveController::SetPlayerHeadWord(const std::string& text, float duration, bool rotateSameCamera, bool lower,
                                             float viewLength, float viewBound) {
  HeadBubbles::Place place = HeadPlace(viewLength, viewBound);
  if (lower) place.height -= 1;
  place.is_on_head = true;
  place.faces_camera = rotateSameCamera;
  bubbles_.SetWord(object(), text, place, duration);
}

void PlayerMoveController::SetShowState(bool show) {
  DollControl* doll = PlayerDoll();
  if (!doll) return;
  doll->SetModelActive(show);
  bubbles_.Show(show);
}

// ---- The areas that the own player touches.

/// A part of its own figure, or of its pet's.
bool PlayerMoveController::IsFigure(const Collider& other) {
  const SceneObject* parent = other.object().Parent();
  if (!parent) return false;
  DollControl* pet = PetMoveCtrl ? PetMoveCtrl->PlayerDoll() : nullptr;
  return (doll_ && parent == doll_->ModelObj()) || (pet && parent == pet->ModelObj());
}

static bool IsEventNode(const Collider& area) {
  const SceneObject* parent = area.object().Parent();
  return parent && parent->name == "EventRootNode";
}

void PlayerMoveController::OnTriggerEnter(Collider& other) {
  if (is_own_ && EnterAreaFunc && !IsFigure(other)) EnterAreaFunc(other);
}

void PlayerMoveController::OnTriggerStay(Collider& other) {
  if (!is_own_ || IsFigure(other) || !IsEventNode(other)) return;
  const Vector3 way = object().Position() - other.object().Position();
  // The angle lies between the node's forward direction and the line from the node to the player.
  // With 60 degrees, a player at 45 is in front and one at 75 isn't.
  const bool is_in_front = engine::AngleBetween(other.object().Forward(), way) <= ForwardHalfAngle;
  // An empty value equals neither side, so the first call after entering is told, and later ones
  // only when the side changes.
  if (told_in_front_ == is_in_front) return;
  // Emptied before the listener is checked, so that a listener set later still hears the present
  // side.
  told_in_front_.reset();
  if (!StayAreaFunc) return;
  told_in_front_ = is_in_front;
  StayAreaFunc(other, is_in_front);
}

void PlayerMoveController::OnTriggerExit(Collider& other) {
  if (!is_own_ || IsFigure(other)) return;
  // Forgets the side, so that the next entry is told even if it is the same one.
  if (IsEventNode(other)) told_in_front_.reset();
  if (ExitAreaFunc) ExitAreaFunc(other);
}

void PlayerMoveController::Describe(engine::TypeOf<PlayerMoveController>& type) {
  type.ForScripts().Method<&PlayerMoveController::StopWalkAni>();
}

}  // namespace pelm
