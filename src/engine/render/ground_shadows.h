#pragma once

#include <vector>

#include "engine/math/math.h"
#include "engine/object/component.h"
#include "engine/type/seen.h"

namespace engine {

/// Throws the shadows of figures on the ground that they stand on, in its object's forward direction.
class GroundShadows : public Component {
 public:
  static const std::vector<GroundShadows*>& AllActive();

  Seen<std::vector<Ref<SceneObject>>> casters;  // each with all that is below it
  Seen<engine::Color> color = engine::Color{0, 0, 0, 0.4f};

  static void Describe(TypeOf<GroundShadows>& type);

 private:
  void TurnedOn() override;
  void TurnedOff() override;
};

}  // namespace engine
