#pragma once

#include "engine/object/scene_object.h"
#include "engine/render/ground_shadows.h"

namespace pelm {

/// The light in a scene that lets models cast a shadow of their own shape.
class ShadowProjector : public engine::GroundShadows {
 public:
  int caster_layer = -1;  // that models are on while they cast; -1: on their own

  /// Returns false if there is no projector. `refind` looks for it again, in a new scene.
  static bool AddShadowCasterList(engine::SceneObject& model, bool hide_own_shadow, bool refind);
  static void RemoveAllShadowCasterList();

  static void Describe(engine::TypeOf<ShadowProjector>& type);
};

}  // namespace pelm
