#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/draw/cpu/sampler.h"
#include "engine/draw/cpu/slope.h"
#include "engine/draw/cpu/triangles.h"
#include "engine/draw/picture.h"

namespace engine {

/// Fills one part of a target with items whose triangles are ready. Several can work at once on parts that don't
/// overlap.
class Filler {
 public:
  /// The target's pixels from the first of the part on, and how many of them there are from row to row.
  Filler(const Region& part, Pixel* target, int row_length);

  using Items = std::span<const std::shared_ptr<const Item>>;
  void Paint(Items items);

 private:
  using Triangle = Triangles::Triangle;
  void Paint(const Item& item);
  void Paint(const std::vector<Triangle>& triangles, const Region& clip, const Texture* texture);
  void PaintRectangle(const Triangle& half, const Region& clip, const Texture* texture);
  void PaintTriangle(const Triangle& triangle, const Region& clip, const Texture* texture);
  bool Prepare(const Triangle& triangle, const Texture* texture);
  void PrepareColor(const Triangle& triangle, const TriangleSlopes& slopes);
  void PaintMask(const Picture* mask);

  // A stretch of a row goes through all steps together. It stands in source_ meanwhile.
  static constexpr int kStretch = 256, kBlock = 32;
  void PaintRow(int left, int right, int y);
  void FillSource(int x, int y, int count);
  void Tint(int x, int y, int count);
  void MakeGray(int count);
  void HideInFog(int x, int y, int count);
  void HideByMask(int x, int y, int count);
  void HideByDepth(int x, int y, int count);
  void MixInto(Pixel* target, int count) const;
  void MixInto(Pixel* target, const Pixel* source, int count) const;  // a block

  template <class T>
  T* At(T* first, int row_length, int x, int y) const {
    return first + static_cast<ptrdiff_t>(y - part_.bottom) * row_length + (x - part_.left);
  }

  const Region part_;
  Pixel* const target_;
  const int row_length_;
  std::vector<float> depths_;       // of the part
  const Picture* mask_ = nullptr;   // the one that stands in mask_pixels_
  std::vector<Pixel> mask_pixels_;  // of the part

  // Of what is being painted.
  Look look_;
  std::optional<Sampler> texture_;
  const Lighting* fog_ = nullptr;  // if there is some
  Slope depth_, nearness_;         // which is one divided by the distance
  Slope color_[4];                 // from 0 to 255, multiplied with the alpha
  bool has_one_color_ = true, is_white_ = true;
  bool is_masked_ = false;
  bool covers_ = false;   // nothing of what is below can be seen
  bool is_even_ = false;  // the same everywhere, and in source_ already

  alignas(16) Pixel source_[kStretch];
};

}  // namespace engine
