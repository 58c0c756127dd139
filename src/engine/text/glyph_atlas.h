#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <unordered_map>
#include <utility>

#include "engine/math/math.h"

struct _cairo_scaled_font;

namespace engine {

class Texture;

/// Pictures of glyphs. Each is drawn once for the size in which it is seen, and all texts share it.
class GlyphAtlas {
 public:
  using Font = std::shared_ptr<_cairo_scaled_font>;

  struct Picture {
    std::shared_ptr<Texture> texture;  // null for a space
    Rect uv;                           // its part of the texture, 0 to 1
    Rect place;                        // in pixels, around the glyph's point on the baseline
  };

  /// A font in the size in which it is seen, to a quarter of a pixel.
  struct Face {
    Font original, sized;
    std::unordered_map<uint32_t, Picture> pictures;
  };
  /// With so many pixels for one unit; fewer, and then `scale` says so, where glyphs would be huge. For now: the next
  /// call may start the atlas anew.
  Face& At(const Font& font, float& scale);

  /// A glyph stands on a whole pixel or so many of these steps behind it, so that letters keep their distances.
  static constexpr int kSteps = 2;
  const Picture& Get(Face& face, uint32_t glyph, int step, bool has_own_colors);

 private:
  Picture Draw(const Face& face, uint32_t glyph, int step, bool has_own_colors);
  std::pair<int, int> Reserve(int width, int height);  // free room in the page

  std::map<std::pair<_cairo_scaled_font*, int>, Face> faces_;  // by size
  size_t pixels_ = 0;                                          // of all pages so far

  std::shared_ptr<Texture> page_;  // is filled from below, row by row
  int row_ = 0, row_height_ = 0, row_end_ = 0;
};

}  // namespace engine
