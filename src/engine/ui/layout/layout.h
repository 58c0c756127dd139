#pragma once

#include <vector>

#include "engine/base/service.h"
#include "engine/ui/area.h"

namespace engine {

/// Keeps the layout rules: what changed is laid out before the next frame is drawn, and nothing else.
class Layout {
 public:
  Layout();

  /// Fits canvases to the screen and lays out what changed. Call it where the result is needed at once.
  void Run();

  /// To be called when the size, the content or the wishes of an area are others than before.
  void Mark(Area& area);
  void Forget(Area& area);

 private:
  static void SizeByContent(Area& area, Axis axis);
  static void PlaceContent(Area& area, Axis axis);

  std::vector<Area*> marked_;
  Area* top_ = nullptr;  // of what is being laid out
};

}  // namespace engine
