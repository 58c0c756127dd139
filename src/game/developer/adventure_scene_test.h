#pragma once

#include <string>

#include "engine/object/behaviour.h"
#include "game/developer/id_picker.h"

namespace pelm {

/// For developers: enters a level of an adventure and lets its script try things there. The commands PlayBossShow, Pre
/// and Next show one creature after the other; the keys 1 to 5 of the keypad call the script too.
class AdventureSceneTest : public engine::Behaviour {
 public:
  int AreaID = 0, CloneID = 111;             // which level
  int ActorID = 101;                         // of the creature that was shown last
  int ActorIDMin = 101, ActorIDMax = 10000;  // others are left out
  bool BossShow = false;                     // true: the script shows creatures as it does a boss
  bool ModelMove = true;                     // false: they appear in the level as usual; whether they can walk there
  int YOffset = 0;                           // of the show
  bool NeedMask = true;
  std::string Config_Type = "main", language_Type = "cn";  // stand in scenes; nothing depends on them

  static void Describe(engine::TypeOf<AdventureSceneTest>& type);

 private:
  void OnStart() override;
  void Update() override;
  void Play();

  IdPicker ids_;
  bool is_entered_ = false;
};

}  // namespace pelm
