#pragma once

#include "engine/ui/graphics/graphic_effect.h"

namespace pelm {

/// Colours the graphic on its object from top to bottom.
class Gradient : public engine::GraphicEffect {
 public:
  engine::Color top{1, 1, 1, 1}, bottom{0, 0, 0, 1};  // multiplied with its own

  void SetColors(engine::Color top, engine::Color bottom);
  void Apply(std::vector<engine::Shape>& shapes) override;
  float Reach() const override { return 0; }

  static void Describe(engine::TypeOf<Gradient>& type);
};

}  // namespace pelm
