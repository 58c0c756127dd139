#include "engine/render/ground_shadows.h"

#include "engine/object/scene_object.h"

namespace engine {

static std::vector<GroundShadows*> active_ground_shadows;

const std::vector<GroundShadows*>& GroundShadows::AllActive() { return active_ground_shadows; }

void GroundShadows::TurnedOn() {
  active_ground_shadows.push_back(this);
  ++seen_changes;
}

void GroundShadows::TurnedOff() {
  std::erase(active_ground_shadows, this);
  ++seen_changes;
}

void GroundShadows::Describe(TypeOf<GroundShadows>& type) {
  type.Field<&GroundShadows::casters>().Field<&GroundShadows::color>();
}

}  // namespace engine
