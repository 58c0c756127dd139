/*
 * Keeps the list of shadows that are on; joining and leaving both raise seen_changes, so that
 * whoever watches that count notices a change of the list too.
 */
#include "engine/render/ground_shadows.h"

#include "engine/object/active_list.h"
#include "engine/object/scene_object.h"

namespace engine {

static ActiveList<GroundShadows> active_shadows;

const std::vector<GroundShadows*>& GroundShadows::AllActive() { return active_shadows.All(); }

void GroundShadows::TurnedOn() {
  active_shadows.Join(*this);
  ++seen_changes;
}

void GroundShadows::TurnedOff() {
  active_shadows.Leave(*this);
  ++seen_changes;
}

void GroundShadows::Describe(TypeOf<GroundShadows>& type) {
  type.Field<&GroundShadows::casters>().Field<&GroundShadows::color>();
}

}  // namespace engine
