/*
 * Keeps the skies that are switched on and offers the latest. Joining or leaving also raises
 * seen_changes, because no Seen value is set then.
 */
#include "engine/render/sky.h"

#include "engine/object/active_list.h"
#include "engine/type/type_of.h"

namespace engine {

static ActiveList<Sky> active_skies;

const Sky* Sky::Current() { return active_skies.Latest(); }

void Sky::TurnedOn() {
  active_skies.Join(*this);
  ++seen_changes;
}

void Sky::TurnedOff() {
  active_skies.Leave(*this);
  ++seen_changes;
}

void Sky::Describe(TypeOf<Sky>& type) { type.Field<&Sky::picture>(); }

}  // namespace engine
