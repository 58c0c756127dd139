#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <cstring>
#include <span>

#include "engine/material/texture.h"

/// Sums with whole pixels: the eight channels of two pixels at once, which every machine of today can do in one go.
namespace engine::channels {

using Channels = uint16_t __attribute__((vector_size(16)));
using Bytes = uint8_t __attribute__((vector_size(8)));

inline Channels Load(const Pixel* two) {
  Bytes bytes;
  std::memcpy(&bytes, two, sizeof bytes);
  return __builtin_convertvector(bytes, Channels);
}

inline void Store(Channels channels, Pixel* two) {
  Bytes bytes = __builtin_convertvector(channels, Bytes);
  std::memcpy(static_cast<void*>(two), &bytes, sizeof bytes);
}

inline Channels AlphaOf(Channels two) { return __builtin_shuffle(two, Channels{3, 3, 3, 3, 7, 7, 7, 7}); }

/// A product of two channels as a channel again, rounded.
inline Channels Scaled(Channels product) {
  product += 128;
  return (product + (product >> 8)) >> 8;
}

inline Channels Over(Channels above, Channels below) { return above + Scaled(below * (255 - AlphaOf(above))); }

inline Channels Sum(Channels above, Channels below) {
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

/// A row of pixels between two others.
template <size_t length>
class Row {
 public:
  /// `weight` is that of the upper one, in 1/256. There are at least two pixels.
  void Mix(const Pixel* lower, const Pixel* upper, int weight, int count) {
    auto above = static_cast<uint16_t>(weight), below = static_cast<uint16_t>(256 - weight);
    for (int i = 0; i < count; i += 2) {
      int at = std::min(i, count - 2);
      Channels two = (Load(upper + at) * above + Load(lower + at) * below) >> 8;
      std::memcpy(parts_[at], &two, sizeof two);
    }
  }

  /// Blends neighbours along a line that begins at `u` and goes on by `du`, in 1/65536.
  void Sample(int64_t u, int64_t du, std::span<Pixel> to) const {
    auto at = [&](int64_t place) {
      Channels neighbours;
      std::memcpy(&neighbours, parts_[place >> 16], sizeof neighbours);
      return neighbours;
    };
    for (size_t i = 0; i < to.size(); i += 2, u += 2 * du) {
      bool has_second = i + 1 < to.size();
      int64_t next = has_second ? u + du : u;
      auto a = static_cast<uint16_t>(u >> 8 & 255), b = static_cast<uint16_t>(next >> 8 & 255);
      Channels first = at(u), second = at(next), right{a, a, a, a, b, b, b, b};
      Channels lefts = __builtin_shuffle(first, second, Channels{0, 1, 2, 3, 8, 9, 10, 11});
      Channels rights = __builtin_shuffle(first, second, Channels{4, 5, 6, 7, 12, 13, 14, 15});
      auto both = std::bit_cast<std::array<Pixel, 2>>(
          __builtin_convertvector((lefts * (256 - right) + rights * right) >> 8, Bytes));
      to[i] = both[0];
      if (has_second) to[i + 1] = both[1];
    }
  }

 private:
  alignas(16) uint16_t parts_[length][4];
};

}  // namespace engine::channels
