#pragma once

#include <functional>
#include <string>

#include "actor/figure/anim_type.h"
#include "scene/people/crowd.h"

namespace pelm {

class GameTownSceneControl;

/// What scripts are told has come. The numbers stand there.
enum class LoadModelType { None, OwnPlayer, OtherPlayer, Pet, Npc };

/// Everybody in the town: players by their numbers, one of them the own one, their pets, and people who stand at their
/// places.
class TownPeople {
 public:
  explicit TownPeople(GameTownSceneControl& town);

  struct Person {
    std::string model;
    int scale = 100;  // in percent
    int id = 0;       // of a pet: its owner's
    std::string name;
    engine::Vector3 position{0, 0, 0};
    int head_offset = 100;
  };
  /// In place: the player only gets another figure. The pet and the town's sounds stay.
  void CreateOwnPlayer(const Person& person, bool inPlace, bool castsShadow);
  void CreateOtherPlayer(const Person& person, bool inPlace, bool wanders);
  void CreatePet(const Person& pet, bool castsShadow);
  void CreateNPC(const Person& person);

  void RemovePlayer(int id, bool withPet);
  void RemovePet(int id) { pets_.Remove(id, true); }
  void RemoveNpc(int id) { npcs_.Remove(id); }
  void RemoveAllPlayers();
  void RemoveAllNpcs() { npcs_.Clear(); }

  // These are null if nobody has that number.
  PlayerMoveController* Own() const { return own_.Get(); }
  PlayerMoveController* Player(int id) const { return players_.Find(id); }
  PlayerMoveController* Pet(int id) const { return pets_.Find(id); }
  PlayerMoveController* Npc(int id) const { return npcs_.Find(id); }
  int OwnId() const { return own_id_; }

  void LetPetFollow(int id, bool follows = true);  // its owner
  bool SendPlayer(int id, engine::Vector3 target) { return players_.Send(id, target); }
  void PlayNpc(int id, AnimType kind);  // once, and then it stands idle
  void ShowAll(bool show);              // everybody who is there
  bool are_newcomers_shown = true;      // the own player always is
  void RenewShadows();

  /// Called for everybody whose figure has come.
  std::function<void(int id, LoadModelType kind)> on_loaded;

 private:
  PlayerMoveController& Add(Crowd& crowd, const Person& person, NewDoll plan, LoadModelType kind);
  void Loaded(DollControl& doll, int id, LoadModelType kind);
  void TellDestination();

  GameTownSceneControl& town_;
  Crowd players_, pets_, npcs_;
  int own_id_ = 0;
  engine::Ref<PlayerMoveController> own_;
  engine::Vector3 told_destination_{0, 0, 0};
  bool own_casts_shadow_ = false, pet_casts_shadow_ = false;
};

}  // namespace pelm
