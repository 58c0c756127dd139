#include "engine/draw/cpu/filler.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/cpu/channels.h"

namespace engine {

using namespace channels;

Filler::Filler(const Region& part, Pixel* target, int row_length)
    : part_(part), target_(target), row_length_(row_length) {}

void Filler::Paint(Items items) {
  for (const auto& item : items) Paint(*item);
}

void Filler::PaintMask(const Picture* mask) {
  mask_pixels_.assign(static_cast<size_t>(part_.Width()) * part_.Height(), {0, 0, 0, 0});
  Filler(part_, mask_pixels_.data(), part_.Width()).Paint(mask->Items());
  mask_ = mask;
}

void Filler::Paint(const Item& item) {
  Region clip = part_.And(item.clip);
  if (part_.And(item.bounds).IsEmpty()) return;
  look_ = item.look;
  if (look_.depth != Look::Depth::Ignore) depths_.resize(static_cast<size_t>(part_.Width()) * part_.Height(), 1);
  is_masked_ = item.mask.picture != nullptr;
  if (is_masked_ && item.mask.picture.get() != mask_) PaintMask(item.mask.picture.get());
  fog_ = item.light && item.light->has_fog && look_.depth == Look::Depth::TestAndWrite ? item.light.get() : nullptr;
  Paint(item.note.triangles->all, clip, item.texture.get());
}

void Filler::Paint(const std::vector<Triangle>& triangles, const Region& clip, const Texture* texture) {
  for (size_t i = 0; i < triangles.size(); ++i) {
    if (triangles[i].begins_rectangle)
      PaintRectangle(triangles[i++], clip, texture);
    else
      PaintTriangle(triangles[i], clip, texture);
  }
}

// ---- Its shape

void Filler::PaintRectangle(const Triangle& half, const Region& clip, const Texture* texture) {
  const auto& [a, b, c] = half.points;
  int bottom = FirstBehind(std::min(a.y, c.y), clip.bottom, clip.top);
  int top = FirstBehind(std::max(a.y, c.y), clip.bottom, clip.top);
  int left = FirstBehind(std::min(a.x, c.x), clip.left, clip.right);
  int right = FirstBehind(std::max(a.x, c.x), clip.left, clip.right);
  if (left >= right || bottom >= top || !Prepare(half, texture)) return;
  for (int y = bottom; y < top; ++y) PaintRow(left, right, y);
}

void Filler::PaintTriangle(const Triangle& triangle, const Region& clip, const Texture* texture) {
  const auto& [a, b, c] = triangle.points;
  const Triangles::Point *low = &a, *middle = &b, *high = &c;
  if (low->y > middle->y) std::swap(low, middle);
  if (middle->y > high->y) std::swap(middle, high);
  if (low->y > middle->y) std::swap(low, middle);
  int bottom = FirstBehind(low->y, clip.bottom, clip.top), top = FirstBehind(high->y, clip.bottom, clip.top);
  if (clip.IsEmpty() || bottom >= top || !Prepare(triangle, texture)) return;

  struct Edge {
    Edge(const Triangles::Point& from, const Triangles::Point& to)
        : x(from.x), y(from.y), slope((to.x - from.x) / (to.y - from.y)) {}
    float At(float height) const { return x + (height - y) * slope; }
    float x, y, slope;
  };
  const Edge whole(*low, *high), lower(*low, *middle), upper(*middle, *high);
  for (int y = bottom; y < top; ++y) {
    float center = y + 0.5f;
    float one = whole.At(center), other = (center < middle->y ? lower : upper).At(center);
    PaintRow(FirstBehind(std::min(one, other), clip.left, clip.right),
             FirstBehind(std::max(one, other), clip.left, clip.right), y);
  }
}

/// Gives false if it has no surface.
bool Filler::Prepare(const Triangle& triangle, const Texture* texture) {
  const auto& [a, b, c] = triangle.points;
  TriangleSlopes slopes({a.x, a.y}, {b.x, b.y}, {c.x, c.y});
  if (slopes.Area() == 0 || !std::isfinite(slopes.Area())) return false;
  depth_ = slopes(a.depth, b.depth, c.depth);
  if (fog_) nearness_ = slopes(a.w, b.w, c.w);
  PrepareColor(triangle, slopes);
  texture_.reset();
  if (texture) {
    auto corner = [](const Triangles::Point& point) { return Sampler::Corner{{point.u, point.v}, point.w}; };
    texture_.emplace(*texture, slopes, corner(a), corner(b), corner(c));
  }
  covers_ = has_one_color_ && a.color.a == 255 && (!texture_ || texture_->IsOpaque()) && !is_masked_ &&
            look_.mix == Look::Mix::Over && look_.depth == Look::Depth::Ignore;
  is_even_ = !texture_ && has_one_color_ && !is_masked_ && look_.depth == Look::Depth::Ignore;
  if (is_even_) FillSource(0, 0, kStretch);
  return true;
}

void Filler::PrepareColor(const Triangle& triangle, const TriangleSlopes& slopes) {
  const auto& [a, b, c] = triangle.points;
  has_one_color_ = a.color == b.color && b.color == c.color;
  is_white_ = has_one_color_ && a.color == Pixel{255, 255, 255, 255};
  if (is_white_) return;
  for (int part = 0; part < 4; ++part) {
    auto of = [&](const Triangles::Point& point) {
      const Pixel& color = point.color;
      return part == 3 ? color.a : (part == 0 ? color.r : part == 1 ? color.g : color.b) * color.a / 255.0f;
    };
    color_[part] = slopes(of(a), of(b), of(c));
  }
}

// ---- A stretch of a row

void Filler::PaintRow(int left, int right, int y) {
  Pixel* target = At(target_, row_length_, left, y);
  if (look_.depth == Look::Depth::Forget) {
    if (left < right) std::fill_n(At(depths_.data(), part_.Width(), left, y), right - left, 1.0f);
  } else if (covers_ && texture_ && is_white_ && !look_.gray) {
    if (left < right) texture_->Sample(left, y, right - left, target);
  } else {
    for (int x = left; x < right; x += kStretch, target += kStretch) {
      int count = std::min(kStretch, right - x);
      if (!is_even_) FillSource(x, y, count);
      MixInto(target, count);
    }
  }
}

/// What comes to the target there.
void Filler::FillSource(int x, int y, int count) {
  if (texture_) {
    texture_->Sample(x, y, count, source_);
  } else {
    std::fill_n(source_, count, Pixel{255, 255, 255, 255});
  }
  if (!is_white_) Tint(x, y, count);
  if (look_.gray) MakeGray(count);
  if (fog_) HideInFog(x, y, count);
  if (is_masked_) HideByMask(x, y, count);
  if (look_.depth != Look::Depth::Ignore) HideByDepth(x, y, count);
}

void Filler::Tint(int x, int y, int count) {
  float now[4];
  for (int part = 0; part < 4; ++part) now[part] = std::clamp(color_[part].At(x + 0.5f, y + 0.5f), 0.0f, 255.0f);
  if (has_one_color_) {
    Channels tint;
    for (int i = 0; i < 8; ++i) tint[i] = static_cast<uint16_t>(now[i % 4] + 0.5f);
    for (int i = 0; i < count; i += 2) Store(Scaled(Load(source_ + i) * tint), source_ + i);
    return;
  }
  using Color = float __attribute__((vector_size(16)));
  using Whole = int __attribute__((vector_size(16)));
  using FourBytes = uint8_t __attribute__((vector_size(4)));
  Color tint = Color{now[0], now[1], now[2], now[3]} / 255;
  const Color step = Color{color_[0].dx, color_[1].dx, color_[2].dx, color_[3].dx} / 255;
  for (int i = 0; i < count; ++i, tint += step) {
    FourBytes bytes;
    std::memcpy(&bytes, &source_[i], sizeof bytes);
    Color color = __builtin_convertvector(__builtin_convertvector(bytes, Whole), Color) * tint + 0.5f;
    bytes = __builtin_convertvector(__builtin_convertvector(color, Whole), FourBytes);
    std::memcpy(static_cast<void*>(&source_[i]), &bytes, sizeof bytes);
  }
}

void Filler::MakeGray(int count) {
  for (int i = 0; i < count; ++i) {
    Pixel& pixel = source_[i];
    pixel.r = pixel.g = pixel.b = static_cast<uint8_t>((pixel.r * 77 + pixel.g * 150 + pixel.b * 29) >> 8);
  }
}

void Filler::HideInFog(int x, int y, int count) {
  const Color& fog = fog_->fog;
  for (int i = 0; i < count; ++i) {
    Pixel& pixel = source_[i];
    float thick = fog_->FogAt(1 / nearness_.At(x + i + 0.5f, y + 0.5f)), clear = 1 - thick, full = thick * pixel.a;
    auto mix = [&](uint8_t part, float in_fog) { return static_cast<uint8_t>(part * clear + in_fog * full + 0.5f); };
    pixel = {mix(pixel.r, fog.r), mix(pixel.g, fog.g), mix(pixel.b, fog.b), pixel.a};
  }
}

void Filler::HideByMask(int x, int y, int count) {
  const Pixel* mask = At(mask_pixels_.data(), part_.Width(), x, y);
  for (int i = 0; i < count; ++i) {
    for (uint8_t* part : {&source_[i].r, &source_[i].g, &source_[i].b, &source_[i].a}) {
      *part = static_cast<uint8_t>((*part * mask[i].a + 127) / 255);
    }
  }
}

void Filler::HideByDepth(int x, int y, int count) {
  float* depths = At(depths_.data(), part_.Width(), x, y);
  float first = depth_.At(x + 0.5f, y + 0.5f);
  bool writes = look_.depth == Look::Depth::TestAndWrite;
  for (int i = 0; i < count; ++i) {
    float depth = first + i * depth_.dx;
    if (depth > depths[i]) {
      source_[i] = {0, 0, 0, 0};
    } else if (writes && source_[i].a >= 128) {
      depths[i] = depth;
    }
  }
}

void Filler::MixInto(Pixel* target, int count) const {
  if (covers_ || look_.mix == Look::Mix::Replace) {
    std::copy_n(source_, count, target);
    return;
  }
  for (int i = 0; i < count; i += kBlock) MixInto(target + i, source_ + i, std::min(kBlock, count - i));
}

void Filler::MixInto(Pixel* target, const Pixel* source, int count) const {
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
  const bool adds = look_.mix == Look::Mix::Add;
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
