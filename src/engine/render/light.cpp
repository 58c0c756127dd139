/*
 * Keeps the lights that are on in one file-wide list, which changes as they are turned on and off
 * and is handed out by reference, not as a copy.
 */
#include "engine/render/light.h"

#include "engine/object/active_list.h"
#include "engine/type/type_of.h"

namespace engine {

static ActiveList<Light> active_lights;

const std::vector<Light*>& Light::AllActive() { return active_lights.All(); }
void Light::TurnedOn() { active_lights.Join(*this); }
void Light::TurnedOff() { active_lights.Leave(*this); }

void Light::Describe(TypeOf<Light>& type) {
  type.ForScripts("Engine")
      .Field<&Light::color>()
      .Field<&Light::intensity>()
      .Field("bounceIntensity", &Light::bounce_intensity)
      .Field("cullingMask", &Light::culling_mask);
}

}  // namespace engine
