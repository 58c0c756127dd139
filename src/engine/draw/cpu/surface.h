#pragma once

#include <optional>

#include "engine/draw/cpu/channels.h"
#include "engine/draw/cpu/sampler.h"
#include "engine/draw/cpu/triangles.h"

namespace engine {

/// How a triangle of an item looks: its colours, its texture, and the fog in front of it.
class Surface {
 public:
  Surface(const Item& item, const Triangles::Corners& corners, const TriangleSlopes& slopes);

  /// Makes the pixels of a stretch of a row.
  void Fill(int x, int y, int count, Pixel* to) const;

  bool IsOpaque() const { return is_opaque_; }

 private:
  void Tint(int x, int y, int count, Pixel* to) const;
  static void MakeGray(int count, Pixel* pixels);
  void HideInFog(int x, int y, int count, Pixel* pixels) const;

  std::optional<Sampler> texture_;
  SlopeOf<channels::Color> color_;  // from 0 to 255, multiplied with the alpha
  Slope nearness_;                  // one divided by the distance
  const Lighting* fog_;             // if there is some
  Pixel plain_;                     // the colour of the first corner
  bool has_one_color_, is_white_, is_gray_, is_opaque_;
};

}  // namespace engine
