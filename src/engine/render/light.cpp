#include "engine/render/light.h"

#include "engine/type/type_of.h"

namespace engine {

static std::vector<Light*> active;

const std::vector<Light*>& Light::AllActive() { return active; }
void Light::TurnedOn() { active.push_back(this); }
void Light::TurnedOff() { std::erase(active, this); }

void Light::Describe(TypeOf<Light>& type) {
  type.ForScripts("Engine").Field<&Light::color>()
      .Field<&Light::intensity>()
      .Field("bounceIntensity", &Light::bounce_intensity)
      .Field("cullingMask", &Light::culling_mask);
}

}  // namespace engine
