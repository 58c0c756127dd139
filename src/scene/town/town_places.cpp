/*
 * Ties each SceneObjEnum value to the scene object of the same name. FindAll looks the places up
 * under the given root and keeps them in places_, which Get reads by number; on the way it
 * collects the views that have a sound for PlaySounds and StopSounds. Until FindAll has run, Get
 * returns null and no sound plays.
 */
#include "scene/town/town_places.h"

#include <algorithm>
#include <string>

#include "actor/camera/control/head_look_camera_config_obj.h"
#include "engine/object/scene_object.h"

namespace pelm {

using engine::SceneObject;

// Stands in the order of SceneObjEnum, since a name's position is its number. The assertion below
// compares only the counts, so it doesn't notice two swapped names.
static constexpr std::string_view kNames[] = {
    "None",         "PF_Born",        "PF_Start",    "PF_Home",        "PF_Arena",      "PF_RankList",
    "PF_BossDoor",  "PF_Island",      "PF_Statue",   "PF_EndlessCity", "PF_AirShip",    "PF_SpecialAmuse",
    "PF_Institute", "PF_Businessman", "PF_AwakeWay", "AF_Arena",       "AF_RankList",   "AF_BossDoor",
    "AF_Island",    "AF_EndlessCity", "AF_AirShip",  "Npc_1",          "Npc_2",         "Npc_3",
    "Npc_4",        "Npc_5",          "Other_Door",  "Other_Born0",    "Other_BornPet", "Other_StatueAnchor"};
static_assert(std::size(kNames) == static_cast<size_t>(SceneObjEnum::SceneFuncObj_Num));

std::string_view TownPlaces::NameOf(SceneObjEnum place) { return kNames[static_cast<size_t>(place)]; }

std::optional<SceneObjEnum> TownPlaces::Named(std::string_view name) {
  // The search starts at 1, so "None" is not found, but the result counts from the start of the
  // table: "PF_Born" at position 1 gives PF_Born.
  const auto found = std::ranges::find(std::begin(kNames) + 1, std::end(kNames), name);
  if (found == std::end(kNames)) return {};
  return static_cast<SceneObjEnum>(found - std::begin(kNames));
}

/// "PF_root" for "PF_Home".
static std::string FolderOf(std::string_view name) {
  const size_t end = name.find('_');
  return (end == name.npos ? "PF" : std::string(name.substr(0, end))) + "_root";
}

void TownPlaces::FindAll(const SceneObject* root) {
  sounds_.clear();
  for (size_t i = 0; i < places_.size(); ++i) {
    const std::string name(kNames[i]);
    places_[i] = root ? root->Find(FolderOf(name) + "/" + name) : nullptr;
    auto* view = places_[i] ? places_[i]->Get<HeadLookCameraConfigObj>() : nullptr;
    // An m_AudioID of 0 is a sound like the others; only a negative one leaves the place silent.
    if (view && view->m_Config && view->m_Config->m_AudioID >= 0) sounds_.emplace_back(view);
  }
  const SceneObject* door = Get(SceneObjEnum::Other_Door);
  obstacle_ = door ? door->Find("Town_Door/Door_Obstacle") : nullptr;
}

SceneObject* TownPlaces::Get(SceneObjEnum place) const {
  const auto index = static_cast<size_t>(place);
  return index < places_.size() ? places_[index].Get() : nullptr;
}

void TownPlaces::PlaySounds() {
  for (const auto& view : sounds_) {
    if (view) view->PlaySound();
  }
}

void TownPlaces::StopSounds() {
  // Empties the list first, so a later PlaySounds stays silent until FindAll has filled it again.
  for (const auto& view : std::exchange(sounds_, {})) {
    if (view) view->StopSound();
  }
}

}  // namespace pelm
