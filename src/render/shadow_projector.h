#pragma once

#include <vector>

#include "engine/object/behaviour.h"
#include "engine/object/scene_object.h"

namespace pelm {

/// The light in a scene that lets models cast a shadow of their own shape. It keeps who does; the picture shows none.
class ShadowProjector : public engine::Behaviour {
 public:
  int caster_layer = 0;  // that models are on while they cast

  /// Gives false if there is no projector. `refind` looks for it again, in a new scene.
  static bool AddShadowCasterList(engine::SceneObject& model, bool hide_own_shadow, bool refind);
  static void RemoveAllShadowCasterList();

  static void Describe(engine::TypeOf<ShadowProjector>& type);

 private:
  std::vector<engine::Ref<engine::SceneObject>> casters_;
};

}  // namespace pelm
