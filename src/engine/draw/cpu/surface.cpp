/*
 * Works out the pixels of a triangle, one stretch of a row at a time, straight in the caller's
 * buffer. The constructor settles once what holds for the whole triangle: the slopes of colour and
 * nearness, and which steps can be left out. Fill then runs the steps in a fixed order, texture,
 * colour, gray and fog, each changing what the one before has left in the buffer.
 */
#include "engine/draw/cpu/surface.h"

#include <algorithm>

#include "engine/draw/cpu/channels.h"

namespace engine {

using channels::Channels, channels::Load, channels::Scaled, channels::Store, channels::Whole;

Surface::Surface(const Item& item, const Triangles::Corners& corners, const TriangleSlopes& slopes)
    : is_gray_(item.look.gray) {
  const auto& [a, b, c] = corners;
  has_one_color_ = a.color == b.color && b.color == c.color;
  is_white_ = has_one_color_ && a.color == Pixel{255, 255, 255, 255};
  // Multiplied before the slope is made, so that a transparent corner lends none of its colour to
  // the pixels between. A part of 200 with an alpha of 128 becomes 100.4.
  auto multiplied = [](const Pixel& color) {
    const float alpha = color.a / 255.0f;
    return channels::Color{color.r * alpha, color.g * alpha, color.b * alpha, static_cast<float>(color.a)};
  };
  // A white surface never reads this slope: with a texture Tint is skipped, and without one it
  // writes `plain_`.
  if (!is_white_) color_ = slopes(multiplied(a.color), multiplied(b.color), multiplied(c.color));
  const channels::Color plain = multiplied(a.color) + 0.5f;
  auto byte = [&](int part) { return static_cast<uint8_t>(plain[part]); };
  plain_ = {byte(0), byte(1), byte(2), byte(3)};
  if (item.texture) {
    auto corner = [](const Triangles::Point& point) { return Sampler::Corner{{point.u, point.v}, point.w}; };
    texture_.emplace(*item.texture, slopes, corner(a), corner(b), corner(c));
  }
  const bool has_fog = item.light && item.light->has_fog && item.look.depth == Look::Depth::TestAndWrite;
  fog_ = has_fog ? item.light.get() : nullptr;
  // Over the target w changes evenly, but the distance doesn't. So w gets the slope, and HideInFog
  // divides anew for each pixel.
  if (fog_) nearness_ = slopes(a.w, b.w, c.w);
  // Gray and fog leave alpha as it is, so corners and texture alone decide.
  is_opaque_ = a.color.a == 255 && b.color.a == 255 && c.color.a == 255 && (!texture_ || texture_->IsOpaque());
}

void Surface::Fill(int x, int y, int count, Pixel* to) const {
  if (texture_) texture_->Sample(x, y, count, to);
  // Without a texture even white has to be written, as the buffer holds nothing yet.
  if (!texture_ || !is_white_) Tint(x, y, count, to);
  if (is_gray_) MakeGray(count, to);
  if (fog_) HideInFog(x, y, count, to);
}

/// Multiplies the texture with the colour, or writes the colour alone if there is none.
void Surface::Tint(int x, int y, int count, Pixel* to) const {
  if (!texture_ && has_one_color_) return channels::Fill(to, count, plain_);
  // The colour changes from pixel to pixel in steps of 1/128 of a level. So that their rounding can't be seen, it is
  // worked out anew after each run.
  constexpr int kRun = 32;
  // The 64 is half a level, so that the later shift by 7 rounds: 100.4 becomes 12915, and then
  // 100.
  auto at = [&](int i) {
    constexpr channels::Color kLeast{}, kMost{255, 255, 255, 255};
    const channels::Color color = color_.At(x + i + 0.5f, y + 0.5f), positive = color > kLeast ? color : kLeast;
    return (positive < kMost ? positive : kMost) * 128.0f + 64.0f;
  };
  for (int run = 0; run < count; run += kRun) {
    const int length = std::min(kRun, count - run);
    const channels::Color start = at(run);
    // From the first to the last pixel of a run there are `length - 1` steps, which would be a
    // division by zero for a single pixel.
    const channels::Color step = has_one_color_ || length == 1
                                     ? channels::Color{}
                                     : (at(run + length - 1) - start) / static_cast<float>(length - 1);
    // Holds two neighbouring pixels, so each turn moves on by two steps.
    Channels color = Whole(start, start + step);
    const Channels steps = Whole(step * 2, step * 2);
    Pixel* const pixels = to + run;
    auto two = [&](const Pixel* at) { return texture_ ? Scaled(Load(at) * (color >> 7)) : color >> 7; };
    int i = 0;
    for (; i + 2 <= length; i += 2, color += steps) Store(two(pixels + i), pixels + i);
    if (i == length) continue;
    // An odd last pixel goes through a pair of its own, so that nothing behind the stretch is read
    // or overwritten.
    Pixel last[2] = {pixels[i]};
    Store(two(last), last);
    pixels[i] = last[0];
  }
}

void Surface::MakeGray(int count, Pixel* pixels) {
  for (Pixel* pixel = pixels; pixel != pixels + count; ++pixel) {
    // The weights add up to 256, so white stays 255.
    pixel->r = pixel->g = pixel->b = static_cast<uint8_t>((pixel->r * 77 + pixel->g * 150 + pixel->b * 29) >> 8);
  }
}

void Surface::HideInFog(int x, int y, int count, Pixel* pixels) const {
  const Color& fog = fog_->fog;
  for (int i = 0; i < count; ++i) {
    Pixel& pixel = pixels[i];
    // The fog's colour is multiplied with the pixel's alpha too, or transparent places would fill
    // with fog. Half thick and with an alpha of 128, a fog part of 1 adds 64.
    float thick = fog_->FogAt(1 / nearness_.At(x + i + 0.5f, y + 0.5f)), clear = 1 - thick, full = thick * pixel.a;
    auto mix = [&](uint8_t part, float in_fog) { return static_cast<uint8_t>(part * clear + in_fog * full + 0.5f); };
    pixel = {mix(pixel.r, fog.r), mix(pixel.g, fog.g), mix(pixel.b, fog.b), pixel.a};
  }
}

}  // namespace engine
