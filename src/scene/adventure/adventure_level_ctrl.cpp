/*
 * Runs an adventure level: it creates the player and the pet as walkers, passes on what they touch
 * to script callbacks, and moves the camera after the player. Models arrive later through
 * callbacks, which fill the objects that scripts find and add shadows. CreateOwnPlayer has to come
 * before CreatePet, which links the two walkers to each other. ResetAll, which also runs when the
 * level is disabled, releases everybody and ends touch.
 */
#include "scene/adventure/adventure_level_ctrl.h"

#include "actor/figure/ormun_actor_ctrl.h"
#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "render/shadow_projector.h"
#include "scene/people/random_ground.h"

namespace pelm {

using engine::SceneObject;
using engine::The;
using engine::Vector3;

AdventureLevelCtrl::AdventureLevelCtrl() {
  touch_.reaches_everywhere = true;
  touch_.drags_are_no_taps = true;
  touch_.on_tap = [this](const SceneTouch::Hits& hits) {
    for (const engine::RayHit& hit : hits) {
      // Every object hit is reported, not just the first. The callback is looked up at the time of
      // the tap, so scripts may set or replace it later.
      if (tapped_ && hit.object) tapped_(hit.object.Get());
    }
  };
}

void AdventureLevelCtrl::Update() {
  // Delayed calls may replace or release the player, so player_ is tested only after them.
  calls_.OnUpdate(The<engine::Clock>().FrameTime());
  SceneDollBase::Update();
  if (player_) camera_.Follow(player_->object().Position());
}

// ---- The player and their pet.

void AdventureLevelCtrl::CreateOwnPlayer(const Person& plan) {
  // A pet made for the former player is not tied to the new one here; CreatePet does that.
  if (player_) player_->Release(false);
  PlayerMoveController& walker =
      CreateWalker(*this,
                   {.model = plan.model,
                    .scale = plan.scale,
                    .name = "OwnPlayer",
                    .parent = PlayerRoot,
                    .position = plan.position,
                    .type = DollTypeEnum::Player,
                    .walks = true},
                   [self = engine::Ref(this), shadow = plan.casts_shadow](DollControl& loaded) {
                     // The level is held by a Ref and tested, as it may be gone when the model
                     // arrives. PlayerLoaded works on the doll it is given and so does not depend
                     // on player_ being set.
                     if (self) self->PlayerLoaded(loaded, shadow);
                   });
  player_ = walker;
  PlayerMoveObj = walker.object();
  walker.PlayerDoll()->SetBornPos(plan.position, 90);
  walker.PlayerID = plan.id;
  walker.SetIsOwePlayer(true);
  walker.SetPlayerSpeed(PlayerMoveSpeed, PlayerMoveAcceleration);
  walker.SetPlayerMoveInfo(MoveIsUseTimeDelta, MoveDisPerFrame);
  walker.SetStopDistance(OffsetOfDesAndMaster);
  // These look up the script callbacks when something happens, so the callbacks may be set before
  // or after the player is created.
  walker.EnterAreaFunc = [this](engine::Collider& area) { TellEntered(area.object()); };
  walker.ExitAreaFunc = [this](engine::Collider& area) {
    if (left_) left_(&area.object());
  };
  walker.StayAreaFunc = [this](engine::Collider& area, bool is_in_front) {
    if (stays_) stays_(&area.object(), is_in_front);
  };
  walker.IsCanJoyStickUntilAutoGoto = IsCanJoyStickUntilAutoGoto;
  walker.IsJoyStickMode = true;
  walker.ForwardHalfAngle = NpcForwardHalfAngle;
}

void AdventureLevelCtrl::PlayerLoaded(DollControl& doll, bool castsShadow) {
  SceneObject* model = doll.ModelObj();
  if (!model) return;
  PlayerModelObj = model;
  doll.ActorCtrl()->Anim().SetAnimSpeed(AnimType::WALK, PlayerMoveAniSpeed);
  if (castsShadow) ShadowProjector::AddShadowCasterList(*model, true, true);
}

/// To one side of its master, and a little behind.
static int TurnToSide() {
  auto& random = The<engine::Random>();
  // The first draw chooses the sign of the angle, the second its size from 70 to 90.
  return random.Whole(1, 10) < 6 ? random.Whole(-90, -70) : random.Whole(70, 90);
}

void AdventureLevelCtrl::CreatePet(const Person& plan) {
  if (!player_) throw std::logic_error("a pet needs a player to go with");
  if (pet_) pet_->Release(false);
  const Vector3 forward = player_->object().Forward();
  // Uses the master's position from the plan but the direction of the living player. The pet
  // starts at the same distance that it later keeps as its stop distance.
  const Vector3 place = PlaceBehind(plan.position, forward, OffsetOfPetAndMaster, TurnToSide);
  PlayerMoveController& walker =
      CreateWalker(*this,
                   {.model = plan.model,
                    .scale = plan.scale,
                    .name = "Pet_" + std::to_string(plan.id),
                    .parent = PlayerRoot,
                    .position = place,
                    .type = DollTypeEnum::Pet,
                    .walks = true},
                   [self = engine::Ref(this), shadow = plan.casts_shadow](DollControl& loaded) {
                     SceneObject* model = loaded.ModelObj();
                     if (!self || !model) return;
                     self->PlayerPetModelObj = model;
                     if (shadow) ShadowProjector::AddShadowCasterList(*model, true, true);
                   });
  pet_ = walker;
  PlayerPetMoveObj = walker.object();
  walker.PlayerDoll()->SetBornPos(place, 90);
  walker.object().SetForward(forward);
  // The id of the plan goes into the object's name only.
  walker.PlayerID = 0;
  walker.SetPlayerSpeed(PetMoveSpeed, PlayerMoveAcceleration);
  walker.SetStopDistance(OffsetOfPetAndMaster);
  walker.SetPlayerMoveInfo(PetMoveIsUseTimeDelta, PetMoveDisPerFrame);
  walker.IsJoyStickMode = IsPetUseJoystickMode;
  // The link goes both ways: the pet gets its master as target, and the player's walker gets the
  // pet's.
  walker.PetTarget = player_->object();
  player_->PetMoveCtrl = walker;
}

OrmunActorCtrl* AdventureLevelCtrl::ActorOf(PlayerMoveController* walker) const {
  DollControl* doll = walker ? walker->PlayerDoll() : nullptr;
  return doll ? doll->ActorCtrl() : nullptr;
}

void AdventureLevelCtrl::ResetAll() {
  for (auto* walker : {&player_, &pet_}) {
    // The Ref is emptied before Release, so whatever Release sets off finds no player or pet here.
    if (const auto gone = std::exchange(*walker, nullptr)) gone->Release(false);
  }
  // The list of casters is shared, so this also removes models that others have added.
  ShadowProjector::RemoveAllShadowCasterList();
  nodes_.Clear();
  ReleaseAllDolls();
  calls_.Clear();
  // Only OnEnable begins touch again, so after a ResetAll from a script taps stay off until the
  // level is enabled anew. The script callbacks themselves are kept.
  touch_.End();
}

// ---- For scripts.

void AdventureLevelCtrl::TellEntered(SceneObject& what) const {
  if (entered_) entered_(&what);
}

void AdventureLevelCtrl::DelayCallLuaFunction(float delay, std::function<void()> callback) {
  if (callback) calls_.Wait(delay, std::move(callback));
}

std::optional<Vector3> AdventureLevelCtrl::RandomPoint(Vector3 centre, float range) {
  constexpr int kTries = 30;
  for (int i = 0; i < kTries; ++i) {
    // Halved, so a range of 10 reaches 5 from the centre. The circle lies flat: its y becomes z,
    // and the height stays that of the centre.
    const engine::Vector2 way = The<engine::Random>().InCircle() * range / 2.0f;
    if (const auto ground = The<engine::Navigation>().Nearest(centre + Vector3(way.x, 0, way.y), 1)) return ground;
  }
  // No ground was found in any of the tries, for instance because the centre is far from
  // everything walkable.
  return {};
}

}  // namespace pelm
