#include "engine/draw/filler.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstring>

#include "engine/base/parallel.h"

namespace engine {

namespace {

// The eight channels of two pixels at once.
using Channels = uint16_t __attribute__((vector_size(16)));
using Bytes = uint8_t __attribute__((vector_size(8)));

Channels Load(const Pixel* two) {
  Bytes bytes;
  std::memcpy(&bytes, two, sizeof bytes);
  return __builtin_convertvector(bytes, Channels);
}

void Store(Channels channels, Pixel* two) {
  Bytes bytes = __builtin_convertvector(channels, Bytes);
  std::memcpy(static_cast<void*>(two), &bytes, sizeof bytes);
}

Channels AlphaOf(Channels two) { return __builtin_shuffle(two, Channels{3, 3, 3, 3, 7, 7, 7, 7}); }

/// A product of two channels as a channel again, rounded.
Channels Scaled(Channels product) {
  product += 128;
  return (product + (product >> 8)) >> 8;
}

Channels Over(Channels above, Channels below) { return above + Scaled(below * (255 - AlphaOf(above))); }

Channels Sum(Channels above, Channels below) {
  Channels sum = above + below;
  return sum > 255 ? Channels{} + 255 : sum;
}

/// Blends four neighbours by the place between them, in 1/256 of their distance.
[[gnu::always_inline]] inline Pixel Blend(const Pixel* lower, const Pixel* upper, int x, int y) {
  Channels rows = (Load(upper) * static_cast<uint16_t>(y) + Load(lower) * static_cast<uint16_t>(256 - y)) >> 8;
  auto left = static_cast<uint16_t>(256 - x), right = static_cast<uint16_t>(x);
  rows *= Channels{left, left, left, left, right, right, right, right};
  Channels sum = (rows + __builtin_shuffle(rows, Channels{4, 5, 6, 7, 0, 1, 2, 3})) >> 8;
  return std::bit_cast<std::array<Pixel, 2>>(__builtin_convertvector(sum, Bytes))[0];
}

}  // namespace

Filler::Filler(const Picture& picture, const Region& part, Pixel* target, int row_length)
    : picture_(picture), part_(part), target_(target), row_length_(row_length) {
  auto needs_depth = [](const Picture::Style& style) { return style.look.depth != Look::Depth::Ignore; };
  if (std::ranges::any_of(picture.styles_, needs_depth)) {
    depths_.resize(static_cast<size_t>(part.Width()) * part.Height(), 1);
  }
}

void Filler::Run() {
  for (const Picture::Triangle& triangle : picture_.triangles_) Paint(triangle);
}

void Filler::PaintMask(const Picture* mask) {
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
    return static_cast<int>(std::clamp(std::ceil(edge - 0.5f), static_cast<float>(least), static_cast<float>(most)));
  };
  const Picture::Point *low = &a, *middle = &b, *high = &c;
  if (low->y > middle->y) std::swap(low, middle);
  if (middle->y > high->y) std::swap(middle, high);
  if (low->y > middle->y) std::swap(low, middle);
  int bottom = first_behind(low->y, clip.bottom, clip.top), top = first_behind(high->y, clip.bottom, clip.top);
  float area = (b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y);
  if (clip.IsEmpty() || bottom >= top || area == 0 || !std::isfinite(area)) return;

  auto slope = [&](float at_a, float at_b, float at_c) {
    float dx = ((at_b - at_a) * (c.y - a.y) - (at_c - at_a) * (b.y - a.y)) / area;
    float dy = ((at_c - at_a) * (b.x - a.x) - (at_b - at_a) * (c.x - a.x)) / area;
    return Slope{at_a - a.x * dx - a.y * dy, dx, dy};
  };
  look_ = style.look;
  is_masked_ = style.mask != nullptr;
  if (is_masked_ && style.mask.get() != mask_) PaintMask(style.mask.get());
  depth_ = slope(a.depth, b.depth, c.depth);
  auto channel = [&](uint8_t Pixel::*part) {
    auto of = [&](const Picture::Point& point) {
      return part == &Pixel::a ? point.color.a : point.color.*part * point.color.a / 255.0f;
    };
    return slope(of(a), of(b), of(c));
  };
  has_one_color_ = a.color == b.color && b.color == c.color;
  color_[0] = channel(&Pixel::r);
  color_[1] = channel(&Pixel::g);
  color_[2] = channel(&Pixel::b);
  color_[3] = channel(&Pixel::a);
  is_white_ = has_one_color_ && a.color == Pixel{255, 255, 255, 255};
  covers_ = has_one_color_ && a.color.a == 255;
  texture_ = nullptr;
  if (style.texture) {
    float width = style.texture->Size().x, height = style.texture->Size().y;
    has_perspective_ = a.w != b.w || b.w != c.w;
    auto scale = [&](const Picture::Point& point) { return has_perspective_ ? point.w : 1; };
    u_ = slope(a.u * width * scale(a), b.u * width * scale(b), c.u * width * scale(c));
    v_ = slope(a.v * height * scale(a), b.v * height * scale(b), c.v * height * scale(c));
    w_ = slope(a.w, b.w, c.w);
    auto is_within = [](const Picture::Point& point) {
      constexpr float kRounding = 1e-3f;
      return std::max(std::abs(point.u - 0.5f), std::abs(point.v - 0.5f)) < 0.5f + kRounding;
    };
    repeats_ = !is_within(a) || !is_within(b) || !is_within(c);
    PrepareTexture(style);
  }

  auto crossing = [](const Picture::Point& from, const Picture::Point& to, float y) {
    return from.x + (y - from.y) / (to.y - from.y) * (to.x - from.x);
  };
  for (int y = bottom; y < top; ++y) {
    float center = y + 0.5f;
    float one = crossing(*low, *high, center);
    float other = center < middle->y ? crossing(*low, *middle, center) : crossing(*middle, *high, center);
    int left = first_behind(std::min(one, other), clip.left, clip.right);
    int right = first_behind(std::max(one, other), clip.left, clip.right);
    for (int x = left; x < right; x += kStretch) PaintStretch(x, y, std::min(kStretch, right - x));
  }
}

void Filler::PrepareTexture(const Picture::Style& style) {
  texture_ = &style.texture->Levels();
  full_size_ = style.texture->Size();
  is_smooth_ = style.texture->smooth;
  covers_ = covers_ && texture_->IsOpaque();
  is_exact_ = false;
  if (has_perspective_) return;
  level_ = &PickLevel({u_.dx, v_.dx}, {u_.dy, v_.dy});

  // A picture at its own size is copied as it is, wherever it lies between the target's pixels, so that it stays sharp.
  float longest = std::max(full_size_.x, full_size_.y);
  auto is_whole = [&](const Slope& slope, float dx, float dy) {
    return std::max(std::abs(slope.dx - dx), std::abs(slope.dy - dy)) * longest < 0.25f;
  };
  is_exact_ = is_whole(u_, 1, 0) && is_whole(v_, 0, 1);
  constexpr float kBias = 1 / 64.0f;  // both halves of a rectangle have to come to the same result
  exact_x_ = static_cast<int>(std::floor(u_.start + 0.5f + kBias));
  exact_y_ = static_cast<int>(std::floor(v_.start + 0.5f + kBias));
}

/// Where several pixels of the texture fall on one of the target, a smaller copy of it is shown.
const Mipmaps::Level& Filler::PickLevel(Vector2 to_the_right, Vector2 up) const {
  float density = std::max(glm::dot(to_the_right, to_the_right), glm::dot(up, up));
  if (!(density > 2)) return texture_->At(0);
  return texture_->At(static_cast<int>(std::min(std::log2(density) / 2 + 0.5f, 20.0f)));
}

// ---- A stretch of a row

void Filler::PaintStretch(int x, int y, int count) {
  if (look_.depth == Look::Depth::Forget) {
    std::fill_n(At(depths_.data(), part_.Width(), x, y), count, 1.0f);
    return;
  }
  if (texture_) {
    is_exact_ ? SampleExactly(x, y, count) : Sample(x, y, count);
  } else {
    std::fill_n(source_, count, Pixel{255, 255, 255, 255});
  }
  if (!is_white_) Tint(x, y, count);
  if (look_.gray) MakeGray(count);
  if (is_masked_) HideByMask(x, y, count);
  if (look_.depth != Look::Depth::Ignore) HideByDepth(x, y, count);
  MixInto(At(target_, row_length_, x, y), count);
}

void Filler::SampleExactly(int x, int y, int count) {
  const Mipmaps::Level& level = texture_->At(0);
  const Pixel* row = &level.pixels[static_cast<size_t>(std::clamp(y + exact_y_, 0, level.height - 1)) * level.width];
  int from = x + exact_x_;
  if (from >= 0 && from + count <= level.width) {
    std::copy_n(row + from, count, source_);
  } else {
    for (int i = 0; i < count; ++i) source_[i] = row[std::clamp(from + i, 0, level.width - 1)];
  }
}

void Filler::Sample(int x, int y, int count) {
  // With perspective the texture's place is exact at every sixteenth pixel, and even between them.
  int run = has_perspective_ ? 16 : kStretch;
  for (int i = 0; i < count; i += run) SampleRun(x + i, y, std::min(run, count - i), source_ + i);
}

void Filler::SampleRun(int x, int y, int count, Pixel* to) {
  float center_x = x + 0.5f, center_y = y + 0.5f;
  Vector2 start(u_.At(center_x, center_y), v_.At(center_x, center_y)), step(u_.dx, v_.dx);
  const Mipmaps::Level* picked = level_;
  if (has_perspective_) {
    float w = w_.At(center_x, center_y), w_behind = w_.At(center_x + count, center_y);
    Vector2 behind = (start + step * static_cast<float>(count)) / w_behind;
    start /= w;
    step = (behind - start) / static_cast<float>(count);
    picked = &PickLevel(step, Vector2(u_.dy - start.x * w_.dy, v_.dy - start.y * w_.dy) / w);
  }
  const Mipmaps::Level& level = *picked;
  const int width = level.width, height = level.height;
  Vector2 scale = Vector2(width, height) / full_size_;
  start = start * scale - (is_smooth_ ? 0.5f : 0.0f);
  step *= scale;
  if (repeats_) start -= Vector2(std::floor(start.x / width) * width, std::floor(start.y / height) * height);

  // From here on in 1/65536 of a pixel.
  auto fixed = [](float value) { return static_cast<int64_t>(std::clamp(value, -1e6f, 1e6f) * 65536); };
  const int64_t u = fixed(start.x), v = fixed(start.y), du = fixed(step.x), dv = fixed(step.y);
  auto has_neighbours = [&](int i) {
    int64_t column = (u + du * i) >> 16, row = (v + dv * i) >> 16;
    return column >= 0 && row >= 0 && column < width - 1 && row < height - 1;
  };
  auto inside = [&](int64_t at, int size) {
    if (!repeats_) return std::clamp<int64_t>(at, 0, size - 1);
    at %= size;
    return at < 0 ? at + size : at;
  };
  auto sample_at_edge = [&](int i) {
    int64_t at_u = u + du * i, at_v = v + dv * i;
    const Pixel* lower = &level.pixels[inside(at_v >> 16, height) * width];
    int64_t left = inside(at_u >> 16, width);
    if (!is_smooth_) return lower[left];
    const Pixel* upper = &level.pixels[inside((at_v >> 16) + 1, height) * width];
    int64_t right = inside((at_u >> 16) + 1, width);
    const Pixel below[] = {lower[left], lower[right]}, above[] = {upper[left], upper[right]};
    return Blend(below, above, at_u >> 8 & 255, at_v >> 8 & 255);
  };

  // Only the ends of a straight line can lie outside, so what is between them needs no further look.
  int first = 0, last = count;
  while (first < last && !(is_smooth_ && has_neighbours(first))) to[first] = sample_at_edge(first), ++first;
  while (first < last && !has_neighbours(last - 1)) --last, to[last] = sample_at_edge(last);
  auto sample_inner = [&](auto dv) {
    for (int i = first; i < last; ++i) {
      int64_t at_u = u + du * i, at_v = v + dv * i;
      const Pixel* lower = &level.pixels[(at_v >> 16) * width + (at_u >> 16)];
      to[i] = Blend(lower, lower + width, at_u >> 8 & 255, at_v >> 8 & 255);
    }
  };
  if (dv == 0)
    sample_inner(std::integral_constant<int64_t, 0>());  // a picture that stands upright stays in one row
  else
    sample_inner(dv);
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
  bool covers = covers_ && !is_masked_ && look_.mix == Look::Mix::Over && look_.depth == Look::Depth::Ignore;
  if (covers || look_.mix == Look::Mix::Replace) {
    std::copy_n(source_, count, target);
    return;
  }
  bool adds = look_.mix == Look::Mix::Add;
  auto mix = [&](const Pixel* above, Pixel* below) {
    Store(adds ? Sum(Load(above), Load(below)) : Over(Load(above), Load(below)), below);
  };
  int pairs = count & ~1;
  for (int i = 0; i < pairs; i += 2) mix(source_ + i, target + i);
  if (count == pairs) return;
  Pixel last[2] = {target[pairs], {}}, above[2] = {source_[pairs], {}};
  mix(above, last);
  target[pairs] = last[0];
}

// ---- All of a picture

static void Premultiply(Pixel& p) {
  for (uint8_t* part : {&p.r, &p.g, &p.b}) *part = static_cast<uint8_t>((*part * p.a + 127) / 255);
}

static void Unmultiply(Pixel& p) {
  for (uint8_t* part : {&p.r, &p.g, &p.b}) {
    *part = p.a == 0 ? 0 : static_cast<uint8_t>(std::min((*part * 255 + p.a / 2) / p.a, 255));
  }
}

/// Mipmaps are made here, so that the threads only read them.
void Picture::PrepareTextures() const {
  for (const Style& style : styles_) {
    if (style.texture) style.texture->Levels();
    if (style.mask) style.mask->PrepareTextures();
  }
}

void Picture::Paint(Texture& target, const Region& wanted) const {
  Region part = wanted.And({0, 0, target.Width(), target.Height()});
  if (part.IsEmpty()) return;
  std::span<Pixel> pixels = target.Edit();
  PrepareTextures();
  constexpr int kLeastRows = 32, kMostBands = 32;
  int rows = part.Height(), bands = std::clamp(rows / kLeastRows, 1, kMostBands);
  ParallelFor(bands, [&](int band) {
    Region own{part.left, part.bottom + rows * band / bands, part.right, part.bottom + rows * (band + 1) / bands};
    Pixel* first = &pixels[static_cast<size_t>(own.bottom) * target.Width() + own.left];
    auto for_see_through = [&](void (*change)(Pixel&)) {
      for (int y = 0; y < own.Height(); ++y) {
        for (Pixel& pixel : std::span(first + static_cast<ptrdiff_t>(y) * target.Width(), own.Width())) {
          if (pixel.a != 255) change(pixel);
        }
      }
    };
    for_see_through(Premultiply);
    Filler(*this, own, first, target.Width()).Run();
    for_see_through(Unmultiply);
  });
}

}  // namespace engine
