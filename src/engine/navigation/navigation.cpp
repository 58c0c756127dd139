/*
 * Keeps the grounds that are turned on and answers questions about places across all their maps.
 * The frame loop moves the agents through it, and a ground that goes takes its map away from the
 * agents on it.
 */
#include "engine/navigation/navigation.h"

#include "engine/asset/asset_readers.h"
#include "engine/navigation/agent.h"
#include "engine/navigation/ground.h"
#include "engine/navigation/register.h"
#include "engine/object/scene_object.h"

namespace engine {

Navigation::Place Navigation::Find(Vector3 point, float radius) {
  Place nearest;
  for (Ground* ground : grounds_) {
    WalkMap* map = ground->Map();
    WalkMap::Spot spot = map ? map->Nearest(point, radius) : WalkMap::Spot{};
    // A ground whose map could not be made is passed over like one that is too far away.
    if (!spot) continue;
    nearest = {map, spot};
    // The radius shrinks to the best distance so far, so a later ground has to be at least as
    // near. With radius 5 and a first hit at 3 metres, a place at 4 is no longer found, but one at
    // 2 replaces it.
    radius = glm::distance(point, spot.position);
  }
  return nearest;
}

std::optional<Vector3> Navigation::Nearest(Vector3 point, float radius) {
  Place place = Find(point, radius);
  return place.map ? std::optional(place.spot.position) : std::nullopt;
}

void Navigation::Leave(Ground& ground) {
  // Goes first, so that Find no longer offers this ground once its agents are told to leave.
  std::erase(grounds_, &ground);
  for (Agent* agent : agents_.All()) {
    if (agent->map_ == ground.map_.get()) agent->Leave();
  }
}

void Navigation::Walk(float seconds) {
  for (Agent* agent : agents_.All()) agent->Walk(seconds);
}

void Navigation::Describe(TypeOf<Navigation>& type) {
  type.Static("Nearest", [](Vector3 point, float radius) { return The<Navigation>().Nearest(point, radius); });
}

void RegisterNavigation() {
  Type::Register<Navigation, WalkMap, Ground, Obstacle, Agent>();
  The<AssetReaders>().Add<WalkMap>(".walkmap",
                                   [](const AssetFile& file) { return std::make_shared<WalkMap>(file.bytes); });
}

}  // namespace engine
