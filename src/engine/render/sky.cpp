#include "engine/render/sky.h"

#include "engine/type/type_of.h"

namespace engine {

static std::vector<const Sky*> active_skies;

const Sky* Sky::Current() { return active_skies.empty() ? nullptr : active_skies.back(); }

void Sky::TurnedOn() {
  active_skies.push_back(this);
  ++seen_changes;
}

void Sky::TurnedOff() {
  std::erase(active_skies, this);
  ++seen_changes;
}

void Sky::Describe(TypeOf<Sky>& type) { type.Field<&Sky::picture>(); }

}  // namespace engine
