#pragma once

#include "engine/draw/cpu/slope.h"
#include "engine/material/mipmaps.h"

namespace engine {

/// Gives the pixels of a texture as they lie in a triangle, row by row.
class Sampler {
 public:
  /// The texture's place at the three corners: 0 to 1, and further where it is repeated.
  struct Corner {
    Vector2 uv;
    float w;  // one divided by the distance
  };
  Sampler(const Texture& texture, const TriangleSlopes& slopes, const Corner& a, const Corner& b, const Corner& c);

  bool IsOpaque() const { return texture_->IsOpaque(); }
  void Sample(int x, int y, int count, Pixel* to) const;

 private:
  void SampleExactly(int x, int y, int count, Pixel* to) const;
  void SampleRun(int x, int y, int count, Pixel* to) const;
  const Mipmaps::Level& PickLevel(Vector2 to_the_right, Vector2 up) const;

  const Mipmaps* texture_;
  Vector2 full_size_;
  bool is_smooth_, repeats_, has_perspective_;
  Slope u_, v_;  // in pixels of the texture; with perspective, times w
  Slope w_;
  const Mipmaps::Level* level_ = nullptr;  // with perspective it differs from place to place

  bool is_exact_ = false;  // one pixel of the texture is one of the target, so many away from it
  int exact_x_ = 0, exact_y_ = 0;
};

}  // namespace engine
