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

using FourPixels = uint8_t __attribute__((vector_size(16)));
using Halves = uint64_t __attribute__((vector_size(16)));  // of four pixels, for what concerns no single channel

inline Channels Load(const Pixel* two) {
  uint64_t bytes;
  std::memcpy(&bytes, two, sizeof bytes);
  const auto narrow = std::bit_cast<FourPixels>(Halves{bytes, 0});
  return std::bit_cast<Channels>(
      __builtin_shufflevector(narrow, FourPixels{}, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23));
}

inline void Store(Channels channels, Pixel* two) {
  Bytes bytes = __builtin_convertvector(channels, Bytes);
  std::memcpy(static_cast<void*>(two), &bytes, sizeof bytes);
}

using Color = float __attribute__((vector_size(16)));

/// Two colours as whole numbers, without their fractions.
inline Channels Whole(Color a, Color b) {
  using Four = int32_t __attribute__((vector_size(16)));
  return __builtin_shufflevector(std::bit_cast<Channels>(__builtin_convertvector(a, Four)),
                                 std::bit_cast<Channels>(__builtin_convertvector(b, Four)), 0, 2, 4, 6, 8, 10, 12, 14);
}

/// A product of two channels as a channel again, rounded.
inline Channels Scaled(Channels product) {
  product += 128;
  return (product + (product >> 8)) >> 8;
}

// Four pixels come to four others. They stay in their bytes, so that each number holds two channels.

inline FourPixels Over(FourPixels above, FourPixels below) {
  const Channels pairs = std::bit_cast<Channels>(below);
  const Channels colors = std::bit_cast<Channels>(above);
  const Channels alpha = __builtin_shufflevector(colors, colors, 1, 1, 3, 3, 5, 5, 7, 7) >> 8;
  Channels even = (pairs & 255) * (255 - alpha) + 128, odd = (pairs >> 8) * (255 - alpha) + 128;
  even = (even + (even >> 8)) >> 8;
  odd = (odd + (odd >> 8)) & 0xff00;
  return above + std::bit_cast<FourPixels>(even | odd);
}

inline FourPixels Sum(FourPixels above, FourPixels below) {
  const FourPixels sum = above + below;
  return sum | std::bit_cast<FourPixels>(sum < above);  // at most 255
}

inline void Fill(Pixel* to, int count, Pixel color) {
  const Pixel four[] = {color, color, color, color};
  int i = 0;
  for (; i + 4 <= count; i += 4) std::memcpy(static_cast<void*>(to + i), four, sizeof four);
  for (; i < count; ++i) to[i] = color;
}

/// Blends four neighbours by the place between them, in 1/256 of their distance.
[[gnu::always_inline]] inline Pixel Blend(const Pixel* lower, const Pixel* upper, int x, int y) {
  Channels rows = (Load(upper) * static_cast<uint16_t>(y) + Load(lower) * static_cast<uint16_t>(256 - y)) >> 8;
  auto left = static_cast<uint16_t>(256 - x), right = static_cast<uint16_t>(x);
  rows *= Channels{left, left, left, left, right, right, right, right};
  Channels sum = (rows + __builtin_shufflevector(rows, rows, 4, 5, 6, 7, 0, 1, 2, 3)) >> 8;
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
    Channels between = ForTwo(u, u + du);
    const Channels step = ForTwo(2 * du, 2 * du);
    const size_t pairs = to.size() & ~size_t{1};
    for (size_t i = 0; i < pairs; i += 2, u += 2 * du, between += step) {
      Store(Blend(parts_[u >> 16], parts_[(u + du) >> 16], between >> 8), &to[i]);
    }
    if (pairs == to.size()) return;
    Pixel last[2];
    Store(Blend(parts_[u >> 16], parts_[u >> 16], between >> 8), last);
    to[pairs] = last[0];
  }

 private:
  /// How far two places lie behind a pixel, for each of their channels.
  static Channels ForTwo(int64_t a, int64_t b) {
    const auto first = static_cast<uint16_t>(a), second = static_cast<uint16_t>(b);
    return Channels{first, first, first, first, second, second, second, second};
  }

  /// Each from a pixel and its right neighbour.
  static Channels Blend(const uint16_t* a, const uint16_t* b, Channels right) {
    Channels first, second;
    std::memcpy(&first, a, sizeof first);
    std::memcpy(&second, b, sizeof second);
    const Channels lefts = __builtin_shufflevector(first, second, 0, 1, 2, 3, 8, 9, 10, 11);
    const Channels rights = __builtin_shufflevector(first, second, 4, 5, 6, 7, 12, 13, 14, 15);
    return (lefts * (256 - right) + rights * right) >> 8;
  }

  alignas(16) uint16_t parts_[length][4];
};

}  // namespace engine::channels
