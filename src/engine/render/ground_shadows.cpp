#include "engine/render/ground_shadows.h"

#include "engine/object/scene_object.h"

namespace engine {

static std::vector<GroundShadows*> active;

const std::vector<GroundShadows*>& GroundShadows::AllActive() { return active; }

void GroundShadows::TurnedOn() {
  active.push_back(this);
  ++seen_changes;
}

void GroundShadows::TurnedOff() {
  std::erase(active, this);
  ++seen_changes;
}

void GroundShadows::Describe(TypeOf<GroundShadows>& type) {
  type.Field<&GroundShadows::casters>().Field<&GroundShadows::color>();
}

}  // namespace engine
