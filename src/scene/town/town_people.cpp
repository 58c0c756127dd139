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

SceneObject* ModelOf(PlayerMoveController* walker) {
  DollControl* doll = walker ? walker->PlayerDoll() : nullptr;
  return doll ? doll->ModelObj() : nullptr;
}

PlayerMoveController* TownPeople::Find(const Group& group, int id) {
  const auto person = group.find(id);
  return person == group.end() ? nullptr : person->second.Get();
}

// ---- Coming.

DollControl& TownPeople::Make(const Person& person, NewDoll plan, LoadModelType kind) {
  plan.model = person.model;
  plan.scale = person.scale;
  plan.position = person.position;
  DollControl& doll =
      town_.CreateSceneDoll(plan, [town = engine::Ref(&town_), id = person.id, kind](DollControl& loaded) {
        if (town) town->People().Loaded(loaded, id, kind);
      });
  doll.HPOffsetY = person.head_offset;
  return doll;
}

void TownPeople::Loaded(DollControl& doll, int id, LoadModelType kind) {
  if (on_loaded) on_loaded(id, kind);
  SceneObject* model = doll.ModelObj();
  if (!model) return;
  if (kind == LoadModelType::OwnPlayer) {
    doll.ActorCtrl()->Anim().SetAnimSpeed(AnimType::WALK, town_.PlayerMoveAniSpeed);
    return;
  }
  if (!are_newcomers_shown) model->SetActive(false);
}

PlayerMoveController& TownPeople::WalkerOf(DollControl& doll, int id) {
  auto& walker = doll.object().GetOrAdd<PlayerMoveController>();
  walker.Init();
  walker.PlayerID = id;
  return walker;
}

void TownPeople::CreateOwnPlayer(const Person& person, bool inPlace, bool castsShadow) {
  RemovePlayer(person.id, !inPlace);
  own_casts_shadow_ = castsShadow;
  own_id_ = person.id;
  DollControl& doll =
      Make(person, {.name = "OwnPlayer", .parent = town_.m_OwnHeroRoot, .type = DollTypeEnum::Player, .walks = true},
           LoadModelType::OwnPlayer);
  doll.SetBornPos(person.position, 180);
  PlayerMoveController& walker = WalkerOf(doll, person.id);
  own_ = walker;
  walker.SetIsOwePlayer(true);
  town_.Timers().Clear(destinations_);
  destinations_ = town_.Timers().Wait(0, -1, town_.m_fSyncPosTime, [this] { TellDestination(); });
  walker.SetPlayerSpeed(town_.PlayerMoveSpeed, town_.PlayerMoveAcceleration);
  walker.SetPlayerMoveInfo(town_.MoveIsUseTimeDelta, town_.MoveDisPerFrame);
  if (!town_.Camera()) return DebugLog::LogErrorFormat("!!!Can't find HeadLookCamera!!!");

  walker.SetPlayerName(person.name, true, town_.CheckCameraCanViewLength, town_.CheckCameraCanViewBound);
  walker.SetStopDistance(town_.OffsetOfDesAndMaster);
  walker.IsCanJoyStickUntilAutoGoto = town_.IsCanJoyStickUntilAutoGoto;
  walker.IsJoyStickMode = false;  // it comes with the way into the town
  players_[person.id] = walker;
  town_.Views().Follow(walker);
  if (!inPlace) town_.Places().PlaySounds();
}

/// The script tells the other players' clients where this one is heading.
void TownPeople::TellDestination() {
  DollControl* doll = own_ ? own_->PlayerDoll() : nullptr;
  const engine::Agent* agent = doll ? doll->NavAgent() : nullptr;
  if (!agent || agent->Destination() == told_destination_) return;
  const Vector3 destination = agent->Destination();
  town_.SyncOwnPlayerPos(destination);
  told_destination_ = destination;
}

void TownPeople::CreateOtherPlayer(const Person& person, bool inPlace, bool wanders) {
  RemovePlayer(person.id, !inPlace);
  DollControl& doll = Make(person,
                           {.name = "OtherPlayer_" + std::to_string(person.id),
                            .parent = town_.m_OtherHeroRoot,
                            .type = DollTypeEnum::OtherPlayer,
                            .walks = true,
                            .can_be_tapped = true},
                           LoadModelType::OtherPlayer);
  doll.SetBornPos(person.position, static_cast<float>(The<engine::Random>().Whole(0, 360)));
  PlayerMoveController& walker = WalkerOf(doll, person.id);
  walker.SetPlayerSpeed(town_.PlayerMoveSpeed, town_.PlayerMoveAcceleration);
  if (wanders) LetWander(walker);
  walker.SetPlayerName(person.name, true, town_.CheckCameraCanViewLength, town_.CheckCameraCanViewBound);
  players_[person.id] = walker;
}

/// From one building to another.
void TownPeople::LetWander(PlayerMoveController& player) {
  town_.Timers().Wait(0, -1, The<engine::Random>().Real(5, 10), [this, walker = engine::Ref(&player)] {
    constexpr int kFirst = static_cast<int>(SceneObjEnum::PF_Arena), kEnd = static_cast<int>(SceneObjEnum::PF_AwakeWay);
    if (!walker) return;
    const SceneObject* place = town_.Places().Get(SceneObjEnum(The<engine::Random>().Whole(kFirst, kEnd)));
    if (!place) return;
    auto target = RandomGroundNear(place->Position());
    if (!target) target = RandomGroundNear(place->Position(), 10);
    bool is_there = false;
    if (target) walker->GotoTarget(*target, true, is_there);
  });
}

void TownPeople::CreatePet(const Person& pet, bool castsShadow) {
  RemovePet(pet.id);
  const bool is_own = pet.id == own_id_;
  DollControl& doll = Make(pet,
                           {.name = "Pet_" + std::to_string(pet.id),
                            .parent = is_own ? town_.m_OwnHeroRoot : town_.m_OtherHeroRoot,
                            .type = DollTypeEnum::Pet,
                            .walks = true},
                           LoadModelType::Pet);
  if (is_own) pet_casts_shadow_ = castsShadow;
  doll.object().SetLocalScale(doll.object().LocalScale() * 1.4f);
  PlayerMoveController* owner = Player(pet.id);
  if (!owner) return;

  const Vector3 forward = owner->object().Forward();
  doll.object().SetForward(forward);
  if (engine::Agent* agent = doll.NavAgent()) {
    const auto anywhere_behind = [] { return The<engine::Random>().Whole(-90, 90); };
    agent->Warp(PlaceBehind(pet.position, forward, town_.OffsetOfPetAndMaster, anywhere_behind));
  }
  PlayerMoveController& walker = WalkerOf(doll, 0);
  walker.SetPlayerSpeed(town_.PlayerMoveSpeed, town_.PlayerMoveAcceleration);
  walker.SetStopDistance(town_.OffsetOfPetAndMaster);
  pets_[pet.id] = walker;
  if (!is_own) LetPetFollow(pet.id);  // the own one waits until its owner has come into the town
}

void TownPeople::CreateNPC(const Person& person) {
  RemoveNpc(person.id);
  const SceneObject* root = town_.m_SceneObjsRoot.Get();
  SceneObject* place = root ? root->Find("Npc_root/Npc_" + std::to_string(person.id)) : nullptr;
  if (!place) {
    DebugLog::LogWarningFormat("The town has no place Npc_root/Npc_{0} for {1}", person.id, person.model);
    return;
  }
  DollControl& doll =
      Make(person, {.name = place->name, .parent = place, .type = DollTypeEnum::Npc, .can_be_tapped = true},
           LoadModelType::Npc);
  doll.object().SetLocalPosition(engine::kZero);
  doll.object().SetLocalRotation(place->LocalRotation());
  doll.object().SetLocalScale(place->LocalScale());
  PlayerMoveController& walker = WalkerOf(doll, person.id);
  if (!person.name.empty()) {
    walker.SetPlayerName(person.name, true, town_.CheckCameraCanViewLength, town_.CheckCameraCanViewBound);
  }
  npcs_[person.id] = walker;
}

// ---- Going.

void TownPeople::Remove(Group& group, int id, bool delayed) {
  const auto removed = group.extract(id);
  if (!removed || !removed.mapped()) return;
  const std::string doll = removed.mapped()->object().name;
  removed.mapped()->Release(delayed);
  town_.RemoveSceneDoll(doll.substr(0, doll.rfind(SceneDollBase::kDollSuffix)));
}

void TownPeople::RemovePlayer(int id, bool withPet) {
  if (!players_.contains(id)) return;
  Remove(players_, id, true);
  if (withPet) RemovePet(id);
}

void TownPeople::RemovePet(int id) { Remove(pets_, id, true); }
void TownPeople::RemoveNpc(int id) { Remove(npcs_, id, false); }

void TownPeople::RemoveAllPlayers() {
  for (Group* group : {&players_, &pets_}) {
    while (!group->empty()) Remove(*group, group->begin()->first, false);
  }
  own_ = nullptr;
}

void TownPeople::RemoveAllNpcs() {
  while (!npcs_.empty()) Remove(npcs_, npcs_.begin()->first, false);
}

// ---- What they do.

void TownPeople::LetPetFollow(int id, bool follows) {
  PlayerMoveController *pet = Pet(id), *owner = Player(id);
  if (pet && owner) pet->PetTarget = follows ? &owner->object() : nullptr;
}

bool TownPeople::SendPlayer(int id, Vector3 target) {
  PlayerMoveController* player = Player(id);
  bool is_there = false;
  return player && player->GotoTarget(target, true, is_there);
}

void TownPeople::PlayNpc(int id, AnimType kind) {
  PlayerMoveController* npc = Npc(id);
  DollControl* doll = npc ? npc->PlayerDoll() : nullptr;
  OrmunActorCtrl* actor = doll ? doll->ActorCtrl() : nullptr;
  if (!actor) return;
  actor->PlayAnim(kind);
  if (kind == AnimType::SPE_IDLE) return;
  town_.Timers().Wait(actor->Anim().GetAnimLength(kind), [actor = engine::Ref(actor)] {
    if (!actor) return;
    actor->Anim().Stop();
    actor->PlayAnim(AnimType::IDLE);
  });
}

void TownPeople::ShowAll(bool show) {
  for (const Group* group : {&players_, &pets_, &npcs_}) {
    for (const auto& [id, walker] : *group) {
      if (SceneObject* model = ModelOf(walker.Get())) model->SetActive(show);
    }
  }
}

void TownPeople::RenewShadows() {
  ShadowProjector::RemoveAllShadowCasterList();
  SceneObject* player = own_casts_shadow_ ? ModelOf(own_.Get()) : nullptr;
  SceneObject* pet = pet_casts_shadow_ ? ModelOf(Pet(own_id_)) : nullptr;
  for (SceneObject* model : {player, pet}) {
    if (model) ShadowProjector::AddShadowCasterList(*model, true, true);
  }
}

}  // namespace pelm
