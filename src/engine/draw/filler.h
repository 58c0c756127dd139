#pragma once

#include "engine/draw/picture.h"
#include "engine/render/mipmaps.h"

namespace engine {

/// Paints the triangles of a picture into one part of a target, pixel by pixel. Several can work at once on parts that
/// don't overlap.
class Filler {
 public:
  /// The target's pixels from the first of the part on, and how many of them there are from row to row.
  Filler(const Picture& picture, const Region& part, Pixel* target, int row_length);
  void Run();

 private:
  static constexpr int kStretch = 64;  // pixels of a row that go through all steps together

  /// A value that changes evenly over a triangle.
  struct Slope {
    float start = 0, dx = 0, dy = 0;
    float At(float x, float y) const { return start + x * dx + y * dy; }
    bool IsLevel() const { return dx == 0 && dy == 0; }
  };

  void Paint(const Picture::Triangle& triangle);
  void PrepareTexture(const Picture::Style& style);
  const Mipmaps::Level& PickLevel(Vector2 to_the_right, Vector2 up) const;
  void PaintStretch(int x, int y, int count);

  // The steps. Each works on the stretch in source_.
  void Sample(int x, int y, int count);
  void SampleRun(int x, int y, int count, Pixel* to);
  void SampleExactly(int x, int y, int count);
  void Tint(int x, int y, int count);
  void MakeGray(int count);
  void HideByMask(int x, int y, int count);
  void HideByDepth(int x, int y, int count);
  void MixInto(Pixel* target, int count) const;

  void PaintMask(const Picture* mask);
  template <class T>
  T* At(T* first, int row_length, int x, int y) const {
    return first + static_cast<ptrdiff_t>(y - part_.bottom) * row_length + (x - part_.left);
  }

  const Picture& picture_;
  const Region part_;
  Pixel* const target_;
  const int row_length_;
  std::vector<float> depths_;       // of the part
  const Picture* mask_ = nullptr;   // the one that stands in mask_pixels_
  std::vector<Pixel> mask_pixels_;  // of the part

  // Of the triangle that is being painted.
  Look look_;
  const Mipmaps* texture_ = nullptr;
  const Mipmaps::Level* level_ = nullptr;  // with perspective it differs from place to place
  Vector2 full_size_{0, 0};
  bool is_smooth_ = true, repeats_ = false;
  bool is_exact_ = false;  // one pixel of the texture is one of the target
  int exact_x_ = 0, exact_y_ = 0;
  bool has_perspective_ = false;
  Slope u_, v_, w_, depth_;  // u and v in pixels of the texture; with perspective, times w
  Slope color_[4];           // 0 to 255, multiplied with the alpha
  bool is_masked_ = false;
  bool has_one_color_ = true, is_white_ = true, covers_ = false;

  alignas(16) Pixel source_[kStretch];
};

}  // namespace engine
