#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <cstring>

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

}  // namespace engine::channels
