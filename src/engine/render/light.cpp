#include "engine/render/light.h"

#include "engine/type/type_of.h"

namespace engine {

static std::vector<Light*> active_lights;

const std::vector<Light*>& Light::AllActive() { return active_lights; }
void Light::TurnedOn() { active_lights.push_back(this); }
void Light::TurnedOff() { std::erase(active_lights, this); }

void Light::Describe(TypeOf<Light>& type) {
  type.ForScripts("Engine").Field<&Light::color>()
      .Field<&Light::intensity>()
      .Field("bounceIntensity", &Light::bounce_intensity)
      .Field("cullingMask", &Light::culling_mask);
}

}  // namespace engine
