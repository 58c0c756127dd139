#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/type/ref.h"

namespace engine {
class SceneObject;
}

namespace pelm {

class HeadLookCameraConfigObj;

/// The places of the town that scripts call by number. Their objects have the same names.
enum class SceneObjEnum {
  None,
  PF_Born,
  PF_Start,
  PF_Home,
  PF_Arena,
  PF_RankList,
  PF_BossDoor,
  PF_Island,
  PF_Statue,
  PF_EndlessCity,
  PF_AirShip,
  PF_SpecialAmuse,
  PF_Institute,
  PF_Businessman,
  PF_AwakeWay,
  AF_Arena,
  AF_RankList,
  AF_BossDoor,
  AF_Island,
  AF_EndlessCity,
  AF_AirShip,
  Npc_1,
  Npc_2,
  Npc_3,
  Npc_4,
  Npc_5,
  Other_Door,   // of the player's home
  Other_Born0,  // before the player's home
  Other_BornPet,
  Other_StatueAnchor,
  SceneFuncObj_Num,
};

/// Finds the town's places, and lets those sound that have something to be heard.
class TownPlaces {
 public:
  static std::string_view NameOf(SceneObjEnum place);
  static std::optional<SceneObjEnum> Named(std::string_view name);  // but for the first and the last

  void FindAll(const engine::SceneObject* root);  // which has a folder for each kind

  engine::SceneObject* Get(SceneObjEnum place) const;                    // null if the scene has none
  engine::SceneObject* DoorObstacle() const { return obstacle_.Get(); }  // in the way home

  void PlaySounds();
  void StopSounds();

 private:
  std::array<engine::Ref<engine::SceneObject>, static_cast<size_t>(SceneObjEnum::SceneFuncObj_Num)> places_;
  engine::Ref<engine::SceneObject> obstacle_;
  std::vector<engine::Ref<HeadLookCameraConfigObj>> sounds_;
};

}  // namespace pelm
