#pragma once

#include <optional>
#include <vector>

#include "engine/draw/picture.h"
#include "engine/draw/sampler.h"
#include "engine/draw/slope.h"

namespace engine {

/// Paints the triangles of a picture into one part of a target. Several can work at once on parts that don't overlap.
class Filler {
 public:
  /// The target's pixels from the first of the part on, and how many of them there are from row to row.
  Filler(const Picture& picture, const Region& part, Pixel* target, int row_length);
  void Run();

 private:
  void Paint(const Picture::Triangle& triangle);
  void PrepareColor(const Picture::Triangle& triangle, const TriangleSlopes& slopes);
  void PaintMask(const Picture* mask);

  // A stretch of a row goes through all steps together. It stands in source_ meanwhile.
  static constexpr int kStretch = 64;
  void PaintStretch(int x, int y, int count);
  void Tint(int x, int y, int count);
  void MakeGray(int count);
  void HideByMask(int x, int y, int count);
  void HideByDepth(int x, int y, int count);
  void MixInto(Pixel* target, int count) const;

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
  std::optional<Sampler> texture_;
  Slope depth_, color_[4];  // colours from 0 to 255, multiplied with the alpha
  bool has_one_color_ = true, is_white_ = true;
  bool is_masked_ = false;
  bool covers_ = false;  // nothing of what is below can be seen

  alignas(16) Pixel source_[kStretch];
};

}  // namespace engine
