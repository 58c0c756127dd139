#pragma once

#include <vector>

#include "engine/material/shape.h"
#include "engine/object/component.h"

namespace engine {

/// Changes the picture of the graphic on its object. Several are applied in the order of the components.
class GraphicEffect : public Component {
 public:
  virtual void Apply(std::vector<Shape>& shapes) = 0;
  /// How far it may carry the picture beyond where it was. An effect that knows it spares graphics out of sight the
  /// work.
  virtual float Reach() const { return INFINITY; }

 protected:
  void Redraw();  // to be called when a setting changed

  void TurnedOn() override { Redraw(); }
  void TurnedOff() override { Redraw(); }
};

}  // namespace engine
