/*
 * Brings players, pets and NPCs into the town and takes them out again. Each sort has a Crowd
 * keyed by id, and a pet bears the id of its owner. The Create methods remove whoever had the id,
 * then go through Add, which orders the doll; Loaded does what has to wait for the model. A pet
 * needs its owner there first, because CreatePet takes direction and follow target from them. own_
 * and own_id_ mark the player of this client, whom several methods treat apart.
 */
#include "scene/town/town_people.h"

#include "actor/figure/ormun_actor_ctrl.h"
#include "config/log/debug_log.h"
#include "engine/base/random.h"
#include "engine/navigation/agent.h"
#include "render/shadow_projector.h"
#include "scene/people/random_ground.h"
#include "scene/town/game_town_scene_control.h"

namespace pelm {

using engine::SceneObject;
using engine::The;
using engine::Vector3;

TownPeople::TownPeople(GameTownSceneControl& town) : town_(town), players_(town), pets_(town), npcs_(town) {}

// ---- Coming.

PlayerMoveController& TownPeople::Add(Crowd& crowd, const Person& person, NewDoll plan, LoadModelType kind) {
  // Model, scale and position come from the person, whatever the plan held. Callers fill in only
  // name, parent, type and the switches.
  plan.model = person.model;
  plan.scale = person.scale;
  plan.position = person.position;
  // Keeps a Ref and copies, not this or the person, because the town may be gone when the model
  // comes.
  const auto loaded = [town = engine::Ref(&town_), id = person.id, kind](DollControl& doll) {
    if (town) town->People().Loaded(doll, id, kind);
  };
  PlayerMoveController& walker = crowd.Add(person.id, plan, loaded);
  walker.PlayerDoll()->HPOffsetY = person.head_offset;
  walker.SetPlayerSpeed(town_.PlayerMoveSpeed, town_.PlayerMoveAcceleration);
  return walker;
}

void TownPeople::Loaded(DollControl& doll, int id, LoadModelType kind) {
  // Told even if no model came of it.
  if (on_loaded) on_loaded(id, kind);
  SceneObject* model = doll.ModelObj();
  if (!model) return;
  if (kind == LoadModelType::OwnPlayer) {
    doll.ActorCtrl()->Anim().SetAnimSpeed(AnimType::WALK, town_.PlayerMoveAniSpeed);
    // Leaves before the check below: the own player is shown even while newcomers are hidden.
    return;
  }
  if (!are_newcomers_shown) model->SetActive(false);
}

void TownPeople::CreateOwnPlayer(const Person& person, bool inPlace, bool castsShadow) {
  if (inPlace && person.id == own_id_) {
    // Goes straight to the crowd, since RemovePlayer would leave the areas.
    players_.Remove(own_id_, true);  // still in the same areas, with the same pet
  } else {
    // If 5 was the own player and 8 comes, 5 goes together with its pet. Then any 8 already here,
    // say as another player, goes too, but keeps its pet if this happens in place.
    if (own_) RemovePlayer(own_id_, true);
    RemovePlayer(person.id, !inPlace);
  }
  own_casts_shadow_ = castsShadow;
  // Set only after the removals, because RemovePlayer compares with the old id to know whose areas
  // to leave.
  own_id_ = person.id;
  PlayerMoveController& walker =
      Add(players_, person,
          {.name = "OwnPlayer", .parent = town_.m_OwnHeroRoot, .type = DollTypeEnum::Player, .walks = true},
          LoadModelType::OwnPlayer);
  own_ = walker;
  walker.PlayerDoll()->SetBornPos(person.position, 180);
  walker.SetIsOwePlayer(true);
  walker.SetPlayerMoveInfo(town_.MoveIsUseTimeDelta, town_.MoveDisPerFrame);
  // Without a camera the setup ends here: the destination isn't told, no name is set, and the
  // views don't follow the walker.
  if (!town_.Camera()) {
    players_.Forget(person.id);
    return DebugLog::LogErrorFormat("!!!Can't find HeadLookCamera!!!");
  }
  players_.Repeat(person.id, 0, town_.m_fSyncPosTime, [this] { TellDestination(); });
  walker.SetPlayerName(person.name, true, town_.CheckCameraCanViewLength, town_.CheckCameraCanViewBound);
  walker.SetStopDistance(town_.OffsetOfDesAndMaster);
  walker.IsCanJoyStickUntilAutoGoto = town_.IsCanJoyStickUntilAutoGoto;
  walker.IsJoyStickMode = false;  // it comes with the way into the town
  town_.Views().Follow(walker);
  if (!inPlace) town_.Places().PlaySounds();
}

/// The script tells the other players' clients where this one is heading.
void TownPeople::TellDestination() {
  DollControl* doll = own_ ? own_->PlayerDoll() : nullptr;
  const engine::Agent* agent = doll ? doll->NavAgent() : nullptr;
  // Called again and again, but only a change is passed on: for the destinations A, A, B the
  // script hears A once and then B.
  if (!agent || agent->Destination() == told_destination_) return;
  const Vector3 destination = agent->Destination();
  town_.SyncOwnPlayerPos(destination);
  told_destination_ = destination;
}

void TownPeople::CreateOtherPlayer(const Person& person, bool inPlace, bool wanders) {
  RemovePlayer(person.id, !inPlace);
  // PersonClick in town_clicks.cpp splits such names at the underscores to get kind and id, so
  // their form can't change here alone.
  PlayerMoveController& walker = Add(players_, person,
                                     {.name = "OtherPlayer_" + std::to_string(person.id),
                                      .parent = town_.m_OtherHeroRoot,
                                      .type = DollTypeEnum::OtherPlayer,
                                      .walks = true,
                                      .can_be_tapped = true},
                                     LoadModelType::OtherPlayer);
  walker.PlayerDoll()->SetBornPos(person.position, static_cast<float>(The<engine::Random>().Whole(0, 360)));
  walker.SetPlayerName(person.name, true, town_.CheckCameraCanViewLength, town_.CheckCameraCanViewBound);
  if (!wanders) return;
  players_.LetWander(person.id, 0, [this]() -> std::optional<Vector3> {  // from one building to another
    constexpr int kFirst = static_cast<int>(SceneObjEnum::PF_Arena), kEnd = static_cast<int>(SceneObjEnum::PF_AwakeWay);
    // The place is drawn by its number, so the buildings to visit have to lie between these two in
    // the enum.
    const SceneObject* place = town_.Places().Get(SceneObjEnum(The<engine::Random>().Whole(kFirst, kEnd)));
    if (!place) return {};
    const auto target = RandomGroundNear(place->Position());
    // The second try looks within 10. If that finds no ground either, there is no target this
    // time.
    return target ? target : RandomGroundNear(place->Position(), 10);
  });
}

void TownPeople::CreatePet(const Person& pet, bool castsShadow) {
  RemovePet(pet.id);
  // Compared with own_id_, so the own player must have been created before their pet.
  const bool is_own = pet.id == own_id_;
  PlayerMoveController& walker = Add(pets_, pet,
                                     {.name = "Pet_" + std::to_string(pet.id),
                                      .parent = is_own ? town_.m_OwnHeroRoot : town_.m_OtherHeroRoot,
                                      .type = DollTypeEnum::Pet,
                                      .walks = true},
                                     LoadModelType::Pet);
  if (is_own) pet_casts_shadow_ = castsShadow;
  SceneObject& object = walker.object();
  // The scale is a percentage on top of a fixed 1.4: 100 gives 1.4 and 50 gives 0.7.
  object.SetLocalScale(engine::kOne * 1.4f * (static_cast<float>(pet.scale) / 100));
  walker.PlayerID = 0;
  const PlayerMoveController* owner = Player(pet.id);
  // A pet without an owner is neither placed behind anyone nor given a stop distance or somebody
  // to follow.
  if (!owner) return pets_.Forget(pet.id);

  const Vector3 forward = owner->object().Forward();
  object.SetForward(forward);
  if (engine::Agent* agent = object.Get<engine::Agent>()) {
    // Up to a quarter turn to either side, so that the pet needn't stand straight behind its
    // owner.
    const auto anywhere_behind = [] { return The<engine::Random>().Whole(-90, 90); };
    agent->Warp(PlaceBehind(pet.position, forward, town_.OffsetOfPetAndMaster, anywhere_behind));
  }
  walker.SetStopDistance(town_.OffsetOfPetAndMaster);
  if (!is_own) LetPetFollow(pet.id);  // the own one waits until its owner has come into the town
}

void TownPeople::CreateNPC(const Person& person) {
  RemoveNpc(person.id);
  const SceneObject* root = town_.m_SceneObjsRoot.Get();
  SceneObject* place = root ? root->Find("Npc_root/Npc_" + std::to_string(person.id)) : nullptr;
  // For id 12 the scene needs Npc_root/Npc_12. The NPC that had the id before is gone by now, even
  // if the place is missing.
  if (!place) {
    DebugLog::LogWarningFormat("The town has no place Npc_root/Npc_{0} for {1}", person.id, person.model);
    return;
  }
  PlayerMoveController& walker =
      Add(npcs_, person, {.name = place->name, .parent = place, .type = DollTypeEnum::Npc, .can_be_tapped = true},
          LoadModelType::Npc);
  // The place is the parent, so zero puts the NPC right on it.
  walker.object().SetLocalPosition(engine::kZero);
  walker.object().SetLocalRotation(place->LocalRotation());
  walker.object().SetLocalScale(place->LocalScale());
  if (person.name.empty()) return;
  walker.SetPlayerName(person.name, true, town_.CheckCameraCanViewLength, town_.CheckCameraCanViewBound);
}

// ---- Going.

void TownPeople::RemovePlayer(int id, bool withPet) {
  // For an id that isn't here nothing happens at all, so a pet left without its owner stays even
  // with withPet.
  if (!Player(id)) return;
  if (id == own_id_) town_.Views().LeaveAreas();
  players_.Remove(id, true);
  if (withPet) RemovePet(id);
}

// NPCs stay, and own_id_ keeps its value; only own_ is cleared.
void TownPeople::RemoveAllPlayers() {
  town_.Views().LeaveAreas();
  players_.Clear();
  pets_.Clear();
  own_ = nullptr;
}

// ---- What they do.

void TownPeople::LetPetFollow(int id, bool follows) {
  PlayerMoveController *pet = Pet(id), *owner = Player(id);
  // Both must be here. If the owner is missing, the pet's target stays as it was, even when
  // following should end.
  if (pet && owner) pet->PetTarget = follows ? &owner->object() : nullptr;
}

void TownPeople::PlayNpc(int id, AnimType kind) {
  DollControl* doll = npcs_.DollOf(id);
  OrmunActorCtrl* actor = doll ? doll->ActorCtrl() : nullptr;
  if (!actor) return;
  actor->PlayAnim(kind);
  // This one plays on until something else is asked for. The others go back to IDLE after their
  // own length.
  if (kind == AnimType::SPE_IDLE) return;
  town_.Timers().Wait(actor->Anim().GetAnimLength(kind), [actor = Lent(actor)] {
    if (!actor) return;  // also if the figure is somebody else's by now
    actor->Anim().Stop();
    actor->PlayAnim(AnimType::IDLE);
  });
}

// Reaches only models that are here already, the own player's among them. Those still loading go
// by are_newcomers_shown when Loaded gets them.
void TownPeople::ShowAll(bool show) {
  for (const Crowd* crowd : {&players_, &pets_, &npcs_}) {
    for (const int id : crowd->Ids()) {
      if (SceneObject* model = ModelOf(crowd->Find(id))) model->SetActive(show);
    }
  }
}

void TownPeople::RenewShadows() {
  // The list is built anew from the models of this moment, so call this again after one has loaded
  // or been replaced. One that isn't there yet is left out.
  ShadowProjector::RemoveAllShadowCasterList();
  SceneObject* player = own_casts_shadow_ ? ModelOf(own_.Get()) : nullptr;
  SceneObject* pet = pet_casts_shadow_ ? ModelOf(Pet(own_id_)) : nullptr;
  for (SceneObject* model : {player, pet}) {
    if (model) ShadowProjector::AddShadowCasterList(*model, true, true);
  }
}

}  // namespace pelm
