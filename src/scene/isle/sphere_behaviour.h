#pragma once

#include <optional>

#include "engine/object/behaviour.h"
#include "render/geometry/catmull_rom_spline.h"

namespace pelm {

/// For developers: flies along a curve without end, and logs how fast it is.
class SphereBehaviour : public engine::Behaviour {
 private:
  void OnStart() override;
  void Update() override;

  std::optional<CatmullRomSpline> way_;
  engine::Vector3 last_{0, 0, 0};
};

}  // namespace pelm
