#include "engine/draw/cpu/sampler.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <span>

#include "engine/draw/cpu/channels.h"
#include "engine/draw/item.h"

namespace engine {

using namespace channels;

/// The longest step through a texture, in 1/65536 of its pixels. Where more fall on one, a smaller copy is shown.
static constexpr int64_t kMostStep = 2 << 16;

Sampler::Sampler(const Texture& texture, const TriangleSlopes& slopes, const Corner& a, const Corner& b,
                 const Corner& c)
    : texture_(&texture.Levels()), full_size_(texture.Size()), is_smooth_(texture.smooth) {
  repeats_ = !IsWithinTexture(a.uv) || !IsWithinTexture(b.uv) || !IsWithinTexture(c.uv);
  has_perspective_ = a.w != b.w || b.w != c.w;
  auto place = [&](const Corner& corner) { return corner.uv * full_size_ * (has_perspective_ ? corner.w : 1); };
  u_ = slopes(place(a).x, place(b).x, place(c).x);
  v_ = slopes(place(a).y, place(b).y, place(c).y);
  w_ = slopes(a.w, b.w, c.w);
  if (has_perspective_) return;
  level_ = &PickLevel({u_.dx, v_.dx}, {u_.dy, v_.dy});

  // A picture at its own size is copied as it is, wherever it lies between the target's pixels, so that it stays sharp.
  float longest = std::max(full_size_.x, full_size_.y);
  auto is_whole = [&](const Slope& slope, float dx, float dy) {
    return std::max(std::abs(slope.dx - dx), std::abs(slope.dy - dy)) * longest < 0.25f;
  };
  is_exact_ = is_whole(u_, 1, 0) && is_whole(v_, 0, 1);
  if (!is_exact_) return;
  constexpr float kBias = 1 / 64.0f;  // both halves of a rectangle have to come to the same result
  exact_x_ = static_cast<int>(std::floor(u_.start + 0.5f + kBias));
  exact_y_ = static_cast<int>(std::floor(v_.start + 0.5f + kBias));
}

/// Where several pixels of the texture fall on one of the target, a smaller copy of it is shown.
const Mipmaps::Level& Sampler::PickLevel(Vector2 to_the_right, Vector2 up) const {
  float density = std::max(glm::dot(to_the_right, to_the_right), glm::dot(up, up));
  if (!(density > 2)) return texture_->At(0);
  return texture_->At(static_cast<int>(std::min(std::log2(density) / 2 + 0.5f, 20.0f)));
}

void Sampler::Sample(int x, int y, int count, Pixel* to) const {
  if (is_exact_) return SampleExactly(x, y, count, to);
  // With perspective the texture's place is exact at every sixteenth pixel, and even between them.
  int run = has_perspective_ ? 16 : count;
  for (int i = 0; i < count; i += run) SampleRun(x + i, y, std::min(run, count - i), to + i);
}

void Sampler::SampleExactly(int x, int y, int count, Pixel* to) const {
  const Mipmaps::Level& level = texture_->At(0);
  const Pixel* row = &level.pixels[static_cast<size_t>(std::clamp(y + exact_y_, 0, level.height - 1)) * level.width];
  int from = x + exact_x_;
  if (from >= 0 && from + count <= level.width) {
    std::copy_n(row + from, count, to);
  } else {
    for (int i = 0; i < count; ++i) to[i] = row[std::clamp(from + i, 0, level.width - 1)];
  }
}

/// Mixes two rows once, and takes all pixels from the result: `u` and `du` are in 1/65536 of a pixel.
static void SampleRows(const Pixel* lower, const Pixel* upper, int weight, int64_t u, int64_t du, std::span<Pixel> to) {
  constexpr int kBlock = 64;
  Row<kBlock*(kMostStep >> 16) + 2> mixed;
  for (size_t done = 0; done < to.size(); done += kBlock, u += du * kBlock) {
    std::span<Pixel> block = to.subspan(done, std::min<size_t>(kBlock, to.size() - done));
    int64_t end = u + du * static_cast<int64_t>(block.size() - 1);
    int64_t first = std::min(u, end) >> 16, last = (std::max(u, end) >> 16) + 1;
    mixed.Mix(lower + first, upper + first, weight, static_cast<int>(last - first) + 1);
    mixed.Sample(u - (first << 16), du, block);
  }
}

void Sampler::SampleRun(int x, int y, int count, Pixel* to) const {
  float center_x = x + 0.5f, center_y = y + 0.5f;
  Vector2 start(u_.At(center_x, center_y), v_.At(center_x, center_y)), step(u_.dx, v_.dx);
  const Mipmaps::Level* picked = level_;
  if (has_perspective_) {
    float w = w_.At(center_x, center_y), steps = static_cast<float>(std::max(count - 1, 1));
    Vector2 end = (start + step * steps) / w_.At(center_x + steps, center_y);
    start /= w;
    step = (end - start) / steps;
    picked = &PickLevel(step, Vector2(u_.dy - start.x * w_.dy, v_.dy - start.y * w_.dy) / w);
  }
  const Mipmaps::Level& level = *picked;
  const int width = level.width, height = level.height;
  Vector2 scale = Vector2(width, height) / full_size_;
  start = start * scale - (is_smooth_ ? 0.5f : 0.0f);
  step *= scale;
  if (repeats_) start -= Vector2(std::floor(start.x / width) * width, std::floor(start.y / height) * height);

  // From here on in 1/65536 of a pixel. What is no number lies outside.
  auto fixed = [](float value) {
    return static_cast<int64_t>((value > -1e6f ? std::min(value, 1e6f) : -1e6f) * 65536);
  };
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
  if (first >= last) return;
  if (dv == 0 && std::abs(du) <= kMostStep) {  // a picture that stands upright stays between two rows
    const Pixel* lower = &level.pixels[(v >> 16) * width];
    SampleRows(lower, lower + width, static_cast<int>(v >> 8 & 255), u + du * first, du, {to + first, to + last});
    return;
  }
  for (int i = first; i < last; ++i) {
    int64_t at_u = u + du * i, at_v = v + dv * i;
    const Pixel* lower = &level.pixels[(at_v >> 16) * width + (at_u >> 16)];
    to[i] = Blend(lower, lower + width, at_u >> 8 & 255, at_v >> 8 & 255);
  }
}

}  // namespace engine
