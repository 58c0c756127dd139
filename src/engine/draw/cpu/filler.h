#pragma once

#include <span>
#include <vector>

#include "engine/draw/cpu/edges.h"
#include "engine/draw/cpu/surface.h"
#include "engine/draw/cpu/triangles.h"
#include "engine/draw/picture.h"

namespace engine {

/// Paints items into a tile of a target, or into a part of a tile. Their triangles must be ready. Several fillers can
/// work at once.
///
/// Solid triangles are painted in two steps. First all of them are measured: where one is nearer than those before it,
/// its number is noted. Then each pixel is made once, by the triangle that is seen there. A triangle that something can
/// be seen through is mixed with what has been painted before it.
class Filler {
 public:
  /// The target's pixels from the first of the part on, and how many of them there are from row to row.
  Filler(const Tile& tile, const Region& part, Pixel* target, int row_length);

  using Items = std::span<const std::shared_ptr<const Item>>;
  void Paint(Items items);

 private:
  using Triangle = Triangles::Triangle;
  void Paint(const Item& item);

  // Solid triangles.
  void Measure(const Item& item, const Triangle& triangle, const Region& box);
  [[gnu::always_inline]] inline void MeasureRow(int x, int count, int y, const Slope& depth, int32_t number,
                                                bool writes);
  void PaintSolids();

  // Triangles that something can be seen through.
  void Mix(const Item& item, const Triangle& triangle, const Region& box);
  void HideByMask(int x, int y, int count);
  void HideByDepth(int x, int y, int count, const Slope& depth, bool writes);
  void MixInto(Pixel* target, int count, Look::Mix mix) const;
  static void MixBlock(Pixel* target, const Pixel* source, int count, bool adds);
  void PaintMask(const Picture* mask);

  template <class T>
  T* At(T* first, int row_length, int x, int y) const {
    return first + static_cast<ptrdiff_t>(y - part_.bottom) * row_length + (x - part_.left);
  }
  template <class T>
  T* At(std::vector<T>& all, int x, int y) const {
    return At(all.data(), part_.Width(), x, y);
  }

  const Tile tile_;
  const Region part_;
  Pixel* const target_;
  const int row_length_;

  // One for each pixel of the part. Four are read at once, so the lists are a little longer.
  const size_t size_ = static_cast<size_t>(part_.Width()) * part_.Height() + 4;
  std::vector<float> depths_;
  std::vector<int32_t> nearest_;  // the number of the solid triangle that is seen there
  std::vector<Pixel> mask_pixels_;
  const Picture* mask_ = nullptr;  // that these pixels show

  std::vector<Solid> solids_;
  Edges edges_;
  std::vector<const Triangle*> rest_;           // those of the item that aren't solid
  alignas(16) Pixel source_[Tile::kWidth + 4];  // a row of a triangle before it is mixed with the target
};

}  // namespace engine
