#include "engine/material/mipmaps.h"

#include <algorithm>
#include <bit>

namespace engine {

static Pixel Premultiplied(Pixel p) {
  auto times_alpha = [&](int value) { return static_cast<uint8_t>((value * p.a + 127) / 255); };
  return {times_alpha(p.r), times_alpha(p.g), times_alpha(p.b), p.a};
}

Mipmaps::Mipmaps(const Texture& texture)
    : is_opaque_(std::ranges::all_of(texture.Pixels(), [](Pixel pixel) { return pixel.a == 255; })) {
  levels_.reserve(std::bit_width<unsigned>(Texture::kLongest));  // so that none ever moves
  Level& full = levels_.emplace_back(texture.Width(), texture.Height(), texture.Pixels());
  if (is_opaque_) return;
  opacity_.emplace(full.pixels, full.width, full.height);
  full.own.resize(full.pixels.size());
  std::ranges::transform(full.pixels, full.own.begin(), Premultiplied);
  full.pixels = full.own;
}

const Mipmaps::Level& Mipmaps::At(int level) const {
  if (level <= 0) return levels_.front();
  std::call_once(has_smaller_, [this] { MakeSmaller(); });
  return levels_[std::min<size_t>(level, levels_.size() - 1)];
}

void Mipmaps::MakeSmaller() const {
  while (levels_.back().width > 1 || levels_.back().height > 1) {
    const Level& from = levels_.back();
    Level to{std::max(from.width / 2, 1), std::max(from.height / 2, 1), {}, {}};
    to.own.reserve(static_cast<size_t>(to.width) * to.height);
    for (int y = 0; y < to.height; ++y) {
      const Pixel* low = &from.pixels[static_cast<size_t>(2 * y) * from.width];
      const Pixel* high = from.height > 1 ? low + from.width : low;
      for (int x = 0; x < to.width; ++x) {
        int left = 2 * x, right = from.width > 1 ? left + 1 : left;
        auto mean = [&](uint8_t Pixel::*part) {
          return static_cast<uint8_t>((low[left].*part + low[right].*part + high[left].*part + high[right].*part + 2) /
                                      4);
        };
        to.own.push_back({mean(&Pixel::r), mean(&Pixel::g), mean(&Pixel::b), mean(&Pixel::a)});
      }
    }
    to.pixels = to.own;
    levels_.push_back(std::move(to));
  }
}

}  // namespace engine
