/*
 * Turns the colliders below an object into a map for agents, and closes its doorways while their
 * obstacles are active. The map is made once, on first need, from the stored one or from the
 * scene. An obstacle and its gate are tied by index alone, so the list in Open and the gates in
 * MakeMap have to come in the same order.
 */
#include "engine/navigation/ground.h"

#include "engine/base/log.h"
#include "engine/navigation/navigation.h"
#include "engine/object/scene_object.h"
#include "engine/physics/collider.h"

namespace engine {

void Ground::TurnedOn() {
  Behaviour::TurnedOn();
  The<Navigation>().Enter(*this);
}

void Ground::TurnedOff() {
  The<Navigation>().Leave(*this);
  Behaviour::TurnedOff();
}

WalkMap* Ground::Map() {
  // Set before the attempt, so that a ground without a map logs its error once and does not try
  // again at each call.
  if (!is_made_) {
    is_made_ = true;
    Open();
  }
  return map_.get();
}

void Ground::Open() {
  for (Obstacle* obstacle : object().AllBelow<Obstacle>(true)) obstacles_.emplace_back(obstacle);
  try {
    map_ = stored ? stored : MakeMap();
  } catch (const std::runtime_error& error) {
    The<Log>().Error("The ground \"" + object().name + "\": " + error.what());
  }
  // A map starts with all gates open, so the active obstacles close theirs here. Without a map
  // this does nothing.
  for (const Ref<Obstacle>& obstacle : obstacles_) SetGate(*obstacle);
}

std::shared_ptr<WalkMap> Ground::MakeMap() const {
  std::vector<WalkMap::Gate> gates;
  for (const Obstacle* obstacle : object().AllBelow<Obstacle>(true)) gates.push_back(obstacle->MakeGate(walker));
  std::vector<WalkMap::Thing> things;
  for (const Collider* collider : object().AllBelow<Collider>()) {
    // What belongs to an obstacle is left out: as scenery it would block the doorway even while
    // the gate is open.
    if (collider->is_trigger || !collider->IsEnabled() || collider->object().GetAbove<Obstacle>()) continue;
    things.push_back({collider->Triangles(), !dynamic_cast<const MeshCollider*>(collider)});
  }
  return std::make_shared<WalkMap>(things, gates, walker);
}

void Ground::SetGate(const Obstacle& obstacle) {
  auto found = std::ranges::find(obstacles_, &obstacle, &Ref<Obstacle>::Get);
  if (map_ && found != obstacles_.end()) {
    map_->SetGate(static_cast<int>(found - obstacles_.begin()), !obstacle.IsActive());
  }
}

void Obstacle::TurnedOn() {
  if (Ground* ground = object().GetAbove<Ground>()) ground->SetGate(*this);
}

// SetGate asks IsActive for the state, so both events can take the same path.
void Obstacle::TurnedOff() { TurnedOn(); }

// The radius is divided by the scale because ToWorld multiplies by it again: size 2, scale 2 and
// radius 0.5 give a half of 1.25, which is 2.5 metres in the world, 2 for the box and 0.5 for the
// walker.
WalkMap::Gate Obstacle::MakeGate(const WalkMap::Walker& walker) const {
  // Whoever stands beside it still needs their radius, and whoever stands below it their height.
  const Vector3 half = glm::abs(size) / 2.0f + Vector3(walker.radius) / glm::abs(object().Scale());
  WalkMap::Gate gate;
  const Vector2 sides[] = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
  for (int i = 0; i < 4; ++i) {
    Vector3 corner = object().ToWorld(center + Vector3(sides[i].x * half.x, 0, sides[i].y * half.z));
    gate.corners[i] = {corner.x, corner.z};
  }
  float middle = object().ToWorld(center).y, height = std::abs(size.y * object().Scale().y);
  gate.bottom = middle - height / 2 - walker.height;
  gate.top = middle + height / 2;
  return gate;
}

void Ground::Describe(TypeOf<Ground>& type) { type.Field<&Ground::walker>().Field<&Ground::stored>(); }

void Obstacle::Describe(TypeOf<Obstacle>& type) {
  type.ForScripts("Engine.Navigation").Field<&Obstacle::center>().Field<&Obstacle::size>();
}

}  // namespace engine
