/*
 * Halves a picture again and again until both sides are 1, each pixel the mean of four. The full
 * size stays a view of the caller's pixels. The smaller levels are made together when At is first
 * asked for one, behind a once_flag, so threads that come at the same time wait for one making.
 */
#include "engine/material/mipmaps.h"

#include <algorithm>
#include <bit>

namespace engine {

Mipmaps::Mipmaps(std::span<const Pixel> pixels, int width, int height)
    : is_opaque_(std::ranges::all_of(pixels, [](Pixel pixel) { return pixel.a == 255; })) {
  levels_.reserve(std::bit_width<unsigned>(Texture::kLongest));  // so that none ever moves
  levels_.push_back({width, height, pixels, {}});
  if (!is_opaque_) opacity_.emplace(pixels, width, height);
}

const Mipmaps::Level& Mipmaps::At(int level) const {
  if (level <= 0) return levels_.front();
  std::call_once(has_smaller_, [this] { MakeSmaller(); });
  return levels_[std::min<size_t>(level, levels_.size() - 1)];
}

void Mipmaps::MakeSmaller() const {
  while (levels_.back().width > 1 || levels_.back().height > 1) {
    const Level& from = levels_.back();
    // An odd side loses its last row or column: 5 wide becomes 2, made from columns 0 to 3. A side
    // of 1 stays, and its pixels count twice.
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
    // The view points into the heap memory of own, which stays where it is when the level is
    // moved.
    to.pixels = to.own;
    levels_.push_back(std::move(to));
  }
}

}  // namespace engine
