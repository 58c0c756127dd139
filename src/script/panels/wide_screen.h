#pragma once

#include "engine/math/math.h"

namespace engine {
class Area;
}

namespace pelm {

/// On a screen that is more than twice as wide as it is high, a panel stays in the middle. Those of its parts that have
/// an AutoAdjustAllScreen reach the edges all the same.
class MiddleOfScreen {
 public:
  void Keep(engine::Area& panel);  // also after the screen has got another size

 private:
  float inset_ = 0;                // that the panel has now, at each side
  engine::Vector2 anchors_{0, 1};  // its own, left and right
};

}  // namespace pelm
