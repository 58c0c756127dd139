/*
 * Paints triangles on the CPU, in the order in which the picture holds them. Paint sets up what is
 * the same for a whole triangle, finds the pixels of each row and hands them on in stretches.
 * PaintStretch gathers the colours of a stretch in source_ and takes them through tint, gray, mask
 * and depth before MixInto puts them on the target. Depths and mask pixels cover just the part and
 * are found with the same x and y as the target's.
 */
#include "engine/draw/filler.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/channels.h"

namespace engine {

using namespace channels;

Filler::Filler(const Picture& picture, const Region& part, Pixel* target, int row_length)
    : picture_(picture), part_(part), target_(target), row_length_(row_length) {
  // If no style cares about depth, depths_ stays empty, since nothing reads it then. Otherwise it
  // starts at 1, which is also what Forget puts back.
  auto needs_depth = [](const Picture::Style& style) { return style.look.depth != Look::Depth::Ignore; };
  if (std::ranges::any_of(picture.styles_, needs_depth)) {
    depths_.resize(static_cast<size_t>(part.Width()) * part.Height(), 1);
  }
}

void Filler::Run() {
  for (const Picture::Triangle& triangle : picture_.triangles_) Paint(triangle);
}

void Filler::PaintMask(const Picture* mask) {
  // The mask needn't cover the part, and where it paints nothing it hides everything, so its
  // pixels start transparent. A Filler of its own paints it over the same part. Once mask_ is set,
  // later triangles with the same mask reuse the pixels.
  mask_pixels_.assign(static_cast<size_t>(part_.Width()) * part_.Height(), {0, 0, 0, 0});
  Filler(*mask, part_, mask_pixels_.data(), part_.Width()).Run();
  mask_ = mask;
}

// ---- One triangle

void Filler::Paint(const Picture::Triangle& triangle) {
  const Picture::Style& style = picture_.styles_[triangle.style];
  const auto& [a, b, c] = triangle.points;
  Region clip = part_.And(style.clip);

  // Rows and columns whose middle lies inside. Neighbours share an edge exactly, so no pixel is left out or drawn
  // twice.
  auto first_behind = [](float edge, int least, int most) {
    // The middle of pixel 2 lies at 2.5, so an edge at 2.3 gives ceil(1.8) = 2 and one at 2.6
    // gives 3. That is the first pixel of what begins at the edge and one past the last of what
    // ends there. It is clamped while still a float, because a huge one doesn't fit into an int.
    return static_cast<int>(std::clamp(std::ceil(edge - 0.5f), static_cast<float>(least), static_cast<float>(most)));
  };
  const Picture::Point *low = &a, *middle = &b, *high = &c;
  if (low->y > middle->y) std::swap(low, middle);
  if (middle->y > high->y) std::swap(middle, high);
  if (low->y > middle->y) std::swap(low, middle);
  int bottom = first_behind(low->y, clip.bottom, clip.top), top = first_behind(high->y, clip.bottom, clip.top);
  TriangleSlopes slopes({a.x, a.y}, {b.x, b.y}, {c.x, c.y});
  if (clip.IsEmpty() || bottom >= top || slopes.Area() == 0 || !std::isfinite(slopes.Area())) return;

  look_ = style.look;
  depth_ = slopes(a.depth, b.depth, c.depth);
  PrepareColor(triangle, slopes);
  texture_.reset();
  if (style.texture) {
    auto corner = [](const Picture::Point& point) { return Sampler::Corner{{point.u, point.v}, point.w}; };
    texture_.emplace(*style.texture, slopes, corner(a), corner(b), corner(c));
  }
  is_masked_ = style.mask != nullptr;
  if (is_masked_ && style.mask.get() != mask_) PaintMask(style.mask.get());
  // Under these conditions each pixel of the source is opaque and none gets hidden, so MixInto can
  // copy instead of mixing.
  covers_ = has_one_color_ && a.color.a == 255 && (!texture_ || texture_->IsOpaque()) && !is_masked_ &&
            look_.mix == Look::Mix::Over && look_.depth == Look::Depth::Ignore;

  // Edges run from their lower end to their higher one, so two triangles with a common edge get
  // the same x from it. The middle of a row that is painted lies between the two ends, so there is
  // no division by zero.
  auto crossing = [](const Picture::Point& from, const Picture::Point& to, float y) {
    return from.x + (y - from.y) / (to.y - from.y) * (to.x - from.x);
  };
  for (int y = bottom; y < top; ++y) {
    float center = y + 0.5f;
    // One end of the row lies on the long edge, the other on one of the two short ones. Which is
    // on the left depends on the triangle.
    float one = crossing(*low, *high, center);
    float other = center < middle->y ? crossing(*low, *middle, center) : crossing(*middle, *high, center);
    int left = first_behind(std::min(one, other), clip.left, clip.right);
    int right = first_behind(std::max(one, other), clip.left, clip.right);
    for (int x = left; x < right; x += kStretch) PaintStretch(x, y, std::min(kStretch, right - x));
  }
}

void Filler::PrepareColor(const Picture::Triangle& triangle, const TriangleSlopes& slopes) {
  const auto& [a, b, c] = triangle.points;
  has_one_color_ = a.color == b.color && b.color == c.color;
  is_white_ = has_one_color_ && a.color == Pixel{255, 255, 255, 255};
  if (is_white_) return;
  // The corners are multiplied with their alpha first, and the slopes run between the products:
  // red 200 with alpha 128 counts as about 100.4.
  for (int part = 0; part < 4; ++part) {
    auto of = [&](const Picture::Point& point) {
      const Pixel& color = point.color;
      return part == 3 ? color.a : (part == 0 ? color.r : part == 1 ? color.g : color.b) * color.a / 255.0f;
    };
    color_[part] = slopes(of(a), of(b), of(c));
  }
}

// ---- A stretch of a row

void Filler::PaintStretch(int x, int y, int count) {
  if (look_.depth == Look::Depth::Forget) {
    std::fill_n(At(depths_.data(), part_.Width(), x, y), count, 1.0f);
    return;
  }
  if (texture_) {
    texture_->Sample(x, y, count, source_);
  } else {
    std::fill_n(source_, count, Pixel{255, 255, 255, 255});
  }
  // The alpha must be final before HideByDepth, which lets only pixels with an alpha of 128 or
  // more write their depth. Hence tint and mask come first.
  if (!is_white_) Tint(x, y, count);
  if (look_.gray) MakeGray(count);
  if (is_masked_) HideByMask(x, y, count);
  if (look_.depth != Look::Depth::Ignore) HideByDepth(x, y, count);
  MixInto(At(target_, row_length_, x, y), count);
}

void Filler::Tint(int x, int y, int count) {
  float now[4];
  for (int part = 0; part < 4; ++part) now[part] = std::clamp(color_[part].At(x + 0.5f, y + 0.5f), 0.0f, 255.0f);
  if (has_one_color_) {
    Channels tint;
    for (int i = 0; i < 8; ++i) tint[i] = static_cast<uint16_t>(now[i % 4] + 0.5f);
    // This takes two pixels at a time. With an odd count the last step touches one pixel more,
    // which still lies in source_ because kStretch is even.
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
    // Turning it into whole numbers cuts off the fraction, so the half makes it round: 201 * 0.5 +
    // 0.5 becomes 101.
    Color color = __builtin_convertvector(__builtin_convertvector(bytes, Whole), Color) * tint + 0.5f;
    bytes = __builtin_convertvector(__builtin_convertvector(color, Whole), FourBytes);
    std::memcpy(static_cast<void*>(&source_[i]), &bytes, sizeof bytes);
  }
}

void Filler::MakeGray(int count) {
  for (int i = 0; i < count; ++i) {
    Pixel& pixel = source_[i];
    // The weights add up to 256, so the shift divides by their sum and white stays 255.
    pixel.r = pixel.g = pixel.b = static_cast<uint8_t>((pixel.r * 77 + pixel.g * 150 + pixel.b * 29) >> 8);
  }
}

void Filler::HideByMask(int x, int y, int count) {
  const Pixel* mask = At(mask_pixels_.data(), part_.Width(), x, y);
  for (int i = 0; i < count; ++i) {
    // The colours shrink along with the alpha because they are multiplied with it. A 200 under a
    // mask alpha of 128 becomes (25600 + 127) / 255 = 100, and under 255 it stays 200.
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
    // An equal depth passes, so of two triangles at the same depth the later one is seen.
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
  bool adds = look_.mix == Look::Mix::Add;
  auto mix = [&](const Pixel* above, Pixel* below) {
    Store(adds ? Sum(Load(above), Load(below)) : Over(Load(above), Load(below)), below);
  };
  // With a count of 5, four pixels are mixed in pairs and the fifth in a copy of its own. The
  // pixel behind it in the target is neither read nor written, as it may belong to a part that
  // another Filler is painting.
  int pairs = count & ~1;
  for (int i = 0; i < pairs; i += 2) mix(source_ + i, target + i);
  if (count == pairs) return;
  Pixel last[2] = {target[pairs], {}}, above[2] = {source_[pairs], {}};
  mix(above, last);
  target[pairs] = last[0];
}

}  // namespace engine
