#include "engine/render/sky.h"

#include "engine/type/type_of.h"

namespace engine {

static std::vector<const Sky*> active;

const Sky* Sky::Current() { return active.empty() ? nullptr : active.back(); }

void Sky::TurnedOn() {
  active.push_back(this);
  ++seen_changes;
}

void Sky::TurnedOff() {
  std::erase(active, this);
  ++seen_changes;
}

void Sky::Describe(TypeOf<Sky>& type) { type.Field<&Sky::picture>(); }

}  // namespace engine
