#pragma once

#include <functional>
#include <map>
#include <string>

#include "actor/doll/player_move_controller.h"
#include "actor/figure/anim_type.h"
#include "scene/people/scene_doll_base.h"

namespace pelm {

class GameTownSceneControl;

/// What scripts are told has come. The numbers stand there.
enum class LoadModelType { None, OwnPlayer, OtherPlayer, Pet, Npc };

/// Who is in the town: players by their numbers, one of them the own one, their pets, and people who stand at their
/// places.
class TownPeople {
 public:
  explicit TownPeople(GameTownSceneControl& town) : town_(town) {}

  struct Person {
    std::string model;
    int scale = 100;  // in percent
    int id = 0;       // of a pet: its owner's
    std::string name;
    engine::Vector3 position{0, 0, 0};
    int head_offset = 100;
  };
  /// Who comes in place of himself has another figure, but his pet and the town's sounds stay.
  void CreateOwnPlayer(const Person& person, bool inPlace, bool castsShadow);
  void CreateOtherPlayer(const Person& person, bool inPlace, bool wanders);
  void CreatePet(const Person& pet, bool castsShadow);
  void CreateNPC(const Person& person);

  void RemovePlayer(int id, bool withPet);
  void RemovePet(int id);
  void RemoveNpc(int id);
  void RemoveAllPlayers();
  void RemoveAllNpcs();

  // None if there is nobody of that number.
  PlayerMoveController* Own() const { return own_.Get(); }
  PlayerMoveController* Player(int id) const { return Find(players_, id); }
  PlayerMoveController* Pet(int id) const { return Find(pets_, id); }
  PlayerMoveController* Npc(int id) const { return Find(npcs_, id); }
  int OwnId() const { return own_id_; }

  void LetPetFollow(int id, bool follows = true);  // its owner
  bool SendPlayer(int id, engine::Vector3 target);
  void PlayNpc(int id, AnimType kind);  // once, and then it stands idle
  void ShowAll(bool show);              // who is there
  bool are_newcomers_shown = true;      // the own player always is
  void RenewShadows();

  /// Told of everybody whose figure has come.
  std::function<void(int id, LoadModelType kind)> on_loaded;

 private:
  using Group = std::map<int, engine::Ref<PlayerMoveController>>;
  static PlayerMoveController* Find(const Group& group, int id);

  DollControl& Make(const Person& person, NewDoll plan, LoadModelType kind);
  void Loaded(DollControl& doll, int id, LoadModelType kind);
  static PlayerMoveController& WalkerOf(DollControl& doll, int id);
  void LetWander(PlayerMoveController& player);
  void TellDestination();
  void Remove(Group& group, int id, bool delayed);

  GameTownSceneControl& town_;
  Group players_, pets_, npcs_;
  int own_id_ = 0;
  engine::Ref<PlayerMoveController> own_;
  engine::Vector3 told_destination_{0, 0, 0};
  TimerMgr::TimerPtr destinations_;
  bool own_casts_shadow_ = false, pet_casts_shadow_ = false;
};

/// The figure of who walks; none before it is there.
engine::SceneObject* ModelOf(PlayerMoveController* walker);

}  // namespace pelm
