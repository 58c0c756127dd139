#pragma once

#include <vector>

#include "engine/base/service.h"
#include "engine/math/math.h"

namespace engine {

class Canvas;
class CanvasGroup;
class Graphic;
class Mask;

/// A graphic with what decides how it is seen.
struct Shown {
  Graphic* graphic = nullptr;
  Canvas* canvas = nullptr;            // the outermost one above: its mode and camera apply
  const CanvasGroup* group = nullptr;  // the nearest one at or above, if any: its total alpha applies
  const Mask* mask = nullptr;          // the nearest one above, if any
};

/// What all canvases show together. The pointers are for now: they end when an object does.
class Canvases {
 public:
  /// Everything that is shown, in the order of drawing. Gathered anew only after a change.
  const std::vector<Shown>& BackToFront();
  /// What a pointer hits on the screen, the front one first. Masks, groups and hit filters have had their say.
  std::vector<Shown> Under(Vector2 pixel);
};

}  // namespace engine
