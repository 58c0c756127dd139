#pragma once

#include <string>

#include "tests/support/gl_context.h"

namespace tests {

/// Paints the screen on the CPU and with OpenGL.
class BothPainters {
 public:
  /// Not even a driver that does the card's work on the CPU may be there.
  bool AreThere() const { return context_.IsThere(); }
  /// Where they differ by more than a few levels; empty if they don't. At an edge a pixel may look as one of its
  /// neighbours does, and between two triangles a single one as what is behind them.
  /// So many points may differ where there are details finer than a pixel: letters that are far away.
  std::string Difference(int fine_points = 0) const;

 private:
  GlContext context_;
};

}  // namespace tests
