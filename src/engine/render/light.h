#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/math.h"
#include "engine/object/component.h"

namespace engine {

/// Light that falls in its object's forward direction, everywhere.
class Light : public Component {
 public:
  static const std::vector<Light*>& AllActive();

  engine::Color color;
  float intensity = 1;
  float bounce_intensity = 1;
  uint32_t culling_mask = ~0u;  // the layers that it falls on

  static void Describe(TypeOf<Light>& type);

 private:
  void TurnedOn() override;
  void TurnedOff() override;
};

/// What surrounds the world: The<Environment>().
struct Environment {
  Color ambient{0.45f, 0.45f, 0.5f, 1};  // the light in the shadow

  bool has_fog = false;
  Color fog{0.5f, 0.5f, 0.5f, 1};
  float fog_start = 0, fog_end = 300;  // from clear to nothing else

  bool operator==(const Environment&) const = default;
};

}  // namespace engine
