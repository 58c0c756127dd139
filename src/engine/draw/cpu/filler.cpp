#include "engine/draw/cpu/filler.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/cpu/channels.h"

namespace engine {

using Depth = Look::Depth;
using Floats = float __attribute__((vector_size(16)));
using Numbers = int32_t __attribute__((vector_size(16)));
static constexpr int32_t kNone = -1;  // the number of no triangle

Filler::Filler(const Tile& tile, const Region& part, Pixel* target, int row_length)
    : tile_(tile), part_(part), target_(target), row_length_(row_length) {}

void Filler::Paint(Items items) {
  for (const auto& item : items) {
    if (part_.And(item->bounds).IsEmpty()) continue;
    Paint(*item);
  }
  PaintSolids();
  edges_.Mix();
}

void Filler::Paint(const Item& item) {
  // Without a list of depths everything is infinitely far away. Most tiles of the interface never need one.
  if (item.look.depth == Depth::Forget && part_.And(item.clip) == part_) return depths_.clear();
  if (item.look.depth != Depth::Ignore && depths_.empty()) depths_.resize(size_, 1);
  const Triangles& triangles = *item.note.triangles;
  rest_.clear();
  for (const int i : triangles.In(tile_)) {
    const Triangle& triangle = triangles.all[i];
    const Region box = triangle.bounds.And(part_);
    if (box.IsEmpty()) continue;
    if (triangle.is_solid)
      Measure(item, triangle, box);
    else
      rest_.push_back(&triangle);
  }
  if (rest_.empty()) return;
  PaintSolids();
  if (!item.look.smooth) edges_.Mix();  // it lies over the world
  if (item.mask.picture && item.mask.picture.get() != mask_) PaintMask(item.mask.picture.get());
  for (const Triangle* triangle : rest_) Mix(item, *triangle, triangle->bounds.And(part_));
}

// ---- The rows of a triangle

static TriangleSlopes SlopesOf(const Triangles::Corners& corners) {
  const auto& [a, b, c] = corners;
  return {{a.x, a.y}, {b.x, b.y}, {c.x, c.y}};
}

/// Calls for each row of a triangle, with its first pixel and the one behind its last. An empty row may have the second
/// before the first.
///
/// Most triangles have only a few pixels, and branches that the processor can't foresee would take most of their time.
/// So four rows are worked out at once, and all three edges limit each of them.
template <class Call>
static void ForEachRow(const Triangles::Triangle& triangle, const Triangles::Corners& corners, const Region& box,
                       const Call& call) {
  if (triangle.is_rectangle) {
    for (int y = box.bottom; y < box.top; ++y) call(box.left, box.right, y);
    return;
  }
  struct Edge {
    Edge(const Triangles::Point& a, const Triangles::Point& b, bool is_turned) {
      const Triangles::Point& low = a.y < b.y ? a : b;  // so that neighbours get the same places
      const Triangles::Point& high = a.y < b.y ? b : a;
      x = low.x, y = low.y, slope = (high.x - low.x) / (high.y - low.y);
      is_left = Numbers{} - (is_turned ? a.y > b.y : a.y < b.y);
      is_right = Numbers{} - (is_turned ? a.y < b.y : a.y > b.y);
    }
    float x, y, slope;
    Numbers is_left, is_right;  // a horizontal edge is neither
  };
  const auto& [a, b, c] = corners;
  const bool is_turned = triangle.is_seen_from_behind;
  const Edge edges[] = {{a, b, is_turned}, {b, c, is_turned}, {c, a, is_turned}};
  const Floats least = Floats{} + static_cast<float>(box.left), most = Floats{} + static_cast<float>(box.right);
  auto first_behind = [&](Floats edge) {  // as FirstBehind
    edge = (edge < most ? edge : most) - 0.5f;
    edge = edge > least ? edge : least;
    const Numbers below = __builtin_convertvector(edge, Numbers);
    return below - (__builtin_convertvector(below, Floats) < edge);
  };
  for (int y = box.bottom; y < box.top; y += 4) {
    const Floats centers = Floats{0.5f, 1.5f, 2.5f, 3.5f} + static_cast<float>(y);
    Floats left = least, right = most;
    for (const Edge& edge : edges) {
      const Floats x = edge.x + (centers - edge.y) * edge.slope;
      left = (edge.is_left & (x > left)) ? x : left;
      right = (edge.is_right & (x < right)) ? x : right;
    }
    const Numbers lefts = first_behind(left), rights = first_behind(right);
    for (int row = 0; row < std::min(4, box.top - y); ++row) call(lefts[row], rights[row], y + row);
  }
}

// ---- Solid triangles

void Filler::Measure(const Item& item, const Triangle& triangle, const Region& box) {
  const auto number = static_cast<int32_t>(solids_.size());
  nearest_.resize(size_, kNone);
  const Triangles::Corners corners = item.note.triangles->CornersOf(triangle);
  const Slope depth = SlopesOf(corners)(corners.a.depth, corners.b.depth, corners.c.depth);
  solids_.push_back({&item, &triangle, depth});
  ForEachRow(triangle, corners, box, [&, test = item.look.depth](int left, int right, int y) {
    const int count = std::max(right - left, 0);
    if (test == Depth::Ignore)
      std::fill_n(At(nearest_, left, y), count, number);
    else if (test == Depth::Forget)
      std::fill_n(At(depths_, left, y), count, 1.0f);
    else
      MeasureRow(left, count, y, depth, number, test == Depth::TestAndWrite);
  });
}

/// Notes where a solid triangle is the nearest so far. It looks at four pixels at once, and leaves those as they are
/// that lie behind the row.
inline void Filler::MeasureRow(int x, int count, int y, const Slope& depth, int32_t number, bool writes) {
  float* depths = At(depths_, x, y);
  int32_t* nearest = At(nearest_, x, y);
  const float first = depth.At(x + 0.5f, y + 0.5f);
  Floats place{0, 1, 2, 3};
  auto measure = [&](Numbers wanted) {
    Floats before;
    Numbers seen;
    std::memcpy(&before, depths, sizeof before);
    std::memcpy(&seen, nearest, sizeof seen);
    const Floats here = first + place * depth.dx;
    const Numbers is_near = (here <= before) & wanted;
    seen = is_near ? Numbers{} + number : seen;
    std::memcpy(nearest, &seen, sizeof seen);
    if (!writes) return;
    before = is_near ? here : before;
    std::memcpy(depths, &before, sizeof before);
  };
  for (; count > 4; count -= 4, depths += 4, nearest += 4, place += 4) measure(Numbers{-1, -1, -1, -1});
  measure(Numbers{0, 1, 2, 3} < count);
}

/// The place behind a run of pixels that show the same triangle.
static int EndOfRun(const int32_t* numbers, int x, int end) {
  using Shorts = int16_t __attribute__((vector_size(8)));
  for (const int32_t number = numbers[x]; x < end; x += 4) {  // most are long
    Numbers four;
    std::memcpy(&four, numbers + x, sizeof four);
    const auto differ = std::bit_cast<uint64_t>(__builtin_convertvector(four != number, Shorts));
    if (differ) return std::min(x + std::countr_zero(differ) / 16, end);
  }
  return end;
}

void Filler::PaintSolids() {
  if (solids_.empty()) return;
  edges_.MixBefore([this](const Pixel* pixel) {
    const ptrdiff_t place = pixel - target_;
    return nearest_[place / row_length_ * part_.Width() + place % row_length_] != kNone;
  });
  const bool has_edges = std::ranges::any_of(solids_, [](const Solid& solid) { return solid.item->look.smooth; });
  std::vector<Surface> surfaces;  // of those that are seen
  for (int y = part_.bottom; y < part_.top; ++y) {
    int32_t* const nearest = At(nearest_, part_.left, y);
    Pixel* const target = At(target_, row_length_, part_.left, y);
    for (int x = 0, end; x < part_.Width(); x = end) {
      end = EndOfRun(nearest, x, part_.Width());
      Solid* const seen = nearest[x] == kNone ? nullptr : &solids_[nearest[x]];
      if (seen && seen->surface == kNone) {
        seen->surface = static_cast<int32_t>(surfaces.size());
        const Triangles::Corners corners = seen->item->note.triangles->CornersOf(*seen->triangle);
        surfaces.emplace_back(*seen->item, corners, SlopesOf(corners));
      }
      if (seen) surfaces[seen->surface].Fill(part_.left + x, y, end - x, target + x);
      if (has_edges) edges_.Add(seen, part_.left + x, y, end - x, target + x, row_length_);
    }
    std::fill_n(nearest, part_.Width(), kNone);
  }
  solids_.clear();
}

// ---- Triangles that something can be seen through

void Filler::Mix(const Item& item, const Triangle& triangle, const Region& box) {
  const Triangles::Corners corners = item.note.triangles->CornersOf(triangle);
  const TriangleSlopes slopes = SlopesOf(corners);
  const Surface surface(item, corners, slopes);
  const Slope depth = slopes(corners.a.depth, corners.b.depth, corners.c.depth);
  const Look& look = item.look;
  const bool covers =
      surface.IsOpaque() && !item.mask.picture && look.depth == Depth::Ignore && look.mix == Look::Mix::Over;
  ForEachRow(triangle, corners, box, [&](int left, int right, int y) {
    if (left >= right) return;
    const int count = right - left;
    Pixel* target = At(target_, row_length_, left, y);
    if (covers) return surface.Fill(left, y, count, target);
    surface.Fill(left, y, count, source_);
    if (item.mask.picture) HideByMask(left, y, count);
    if (look.depth != Depth::Ignore) HideByDepth(left, y, count, depth, look.depth == Depth::TestAndWrite);
    MixInto(target, count, look.mix);
  });
}

void Filler::PaintMask(const Picture* mask) {
  mask_pixels_.assign(static_cast<size_t>(part_.Width()) * part_.Height(), {0, 0, 0, 0});
  Filler(tile_, part_, mask_pixels_.data(), part_.Width()).Paint(mask->Items());
  mask_ = mask;
}

void Filler::HideByMask(int x, int y, int count) {
  const Pixel* mask = At(mask_pixels_, x, y);
  for (int i = 0; i < count; ++i) {
    for (uint8_t* part : {&source_[i].r, &source_[i].g, &source_[i].b, &source_[i].a}) {
      *part = static_cast<uint8_t>((*part * mask[i].a + 127) / 255);
    }
  }
}

void Filler::HideByDepth(int x, int y, int count, const Slope& depth, bool writes) {
  float* depths = At(depths_, x, y);
  const float first = depth.At(x + 0.5f, y + 0.5f);
  for (int i = 0; i < count; ++i) {
    const float here = first + i * depth.dx;
    if (here > depths[i]) {
      source_[i] = {0, 0, 0, 0};
    } else if (writes && source_[i].a >= 128) {
      depths[i] = here;
    }
  }
}

void Filler::MixInto(Pixel* target, int count, Look::Mix mix) const {
  constexpr int kBlock = 32;
  if (mix == Look::Mix::Replace) return std::copy_n(source_, count, target), void();
  for (int i = 0; i < count; i += kBlock) {
    MixBlock(target + i, source_ + i, std::min(kBlock, count - i), mix == Look::Mix::Add);
  }
}

void Filler::MixBlock(Pixel* target, const Pixel* source, int count, bool adds) {
  using namespace channels;
  // Many blocks are opaque or empty. Pixels behind the last may have a say here: then it only takes longer.
  auto load = [](const Pixel* four) {
    FourPixels pixels;
    std::memcpy(&pixels, four, sizeof pixels);
    return pixels;
  };
  Halves common = ~Halves{}, any{};
  for (int i = 0; i < count; i += 4) {
    const auto four = std::bit_cast<Halves>(load(source + i));
    common &= four;
    any |= four;
  }
  if ((any[0] | any[1]) == 0) return;
  constexpr uint64_t kOpaque = 0xff000000ff000000;
  if (!adds && (common[0] & common[1] & kOpaque) == kOpaque) {
    std::copy_n(source, count, target);
    return;
  }

  auto mix = [&](auto sum) {
    const int fours = count & ~3;
    auto store = [&](const Pixel* from, Pixel* to) {
      const FourPixels mixed = sum(load(from), load(to));
      std::memcpy(static_cast<void*>(to), &mixed, sizeof mixed);
    };
    for (int i = 0; i < fours; i += 4) store(source + i, target + i);
    if (count == fours) return;
    Pixel last[4];
    std::copy_n(target + fours, count - fours, last);
    store(source + fours, last);
    std::copy_n(last, count - fours, target + fours);
  };
  if (adds)
    mix([](FourPixels above, FourPixels below) { return Sum(above, below); });
  else
    mix([](FourPixels above, FourPixels below) { return Over(above, below); });
}

}  // namespace engine
