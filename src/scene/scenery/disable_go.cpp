/*
 * Switches the listed objects off once, at the start, and passes over references that are empty.
 */
#include "scene/scenery/disable_go.h"

#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"

namespace pelm {

void DisableGo::OnStart() {
  for (const auto& object : objects) {
    if (object) object->SetActive(false);
  }
}

void DisableGo::Describe(engine::TypeOf<DisableGo>& type) { type.Field<&DisableGo::objects>(); }

}  // namespace pelm
