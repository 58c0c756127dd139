/*
 * Builds the backdrop around the origin as two glowing parts, the horizon and the sea. Around
 * turns an angle and a distance into a place, and SkyAt colours the sky as well as the clouds and
 * the mist at the foot of the hills, so these blend into what is behind them. The layers are kept
 * apart by distance: sky at 130 m, sun and moon at 127.5, clouds at 126, and hills from 122 down
 * to 114. A new layer needs a distance of its own between these.
 */
#include <cmath>

#include "tools/scenery/parts.h"

namespace scenery {

namespace {

constexpr float kTurn = 2 * static_cast<float>(M_PI);
constexpr float kFar = 130;  // metres to the sky
constexpr float kSunAngle =
    140 / 57.29578f;  // from straight ahead to the right; the suns of the scenes shine from there

// Angle 0 is straight along z and a quarter turn is along x, so a growing angle goes to the right.
Vector3 Around(float angle, float distance, float height) {
  return {distance * std::sin(angle), height, distance * std::cos(angle)};
}

/// The evening sky: golden where the sun goes down, rosy on the other side.
Color SkyAt(float angle, float height) {
  constexpr float kHeights[] = {0, 12, 26, 46, 72, 130};
  constexpr Color kOpposite[] = {Hex(0xFFE0BE), Hex(0xFDCBB0), Hex(0xE9BBC0),
                                 Hex(0xBFB3D6), Hex(0x93A9DA), Hex(0x6F93D0)};
  constexpr Color kSunset[] = {Hex(0xFFE6A8), Hex(0xFFD08A), Hex(0xFFC08C),
                               Hex(0xF0BDA8), Hex(0xB5B8D2), Hex(0x7F9DD0)};
  // Finds the band that holds the height and stops at the last pair, so i + 1 stays in range.
  // Height 36 gives band 2, from 26 to 46, and a part of 0.5; heights below 0 are clamped to the
  // first colour.
  size_t i = 0;
  while (i + 2 < std::size(kHeights) && height > kHeights[i + 1]) ++i;
  const float part = std::clamp((height - kHeights[i]) / (kHeights[i + 1] - kHeights[i]), 0.0f, 1.0f);
  // The cosine makes this independent of full turns, so the colours meet where the angle jumps
  // from half a turn to minus half a turn.
  const float near = Over(std::cos(angle - kSunAngle), -0.2f, 0.9f);
  return Mix(Mix(kOpposite[i], kOpposite[i + 1], part), Mix(kSunset[i], kSunset[i + 1], part), near);
}

void AddCloud(Sculpture& shape, float angle, float height, float width, unsigned seed) {
  Chance chance(seed);
  Builder build(shape);
  for (int i = 0; i < 5; ++i) {  // a few flat heaps side by side
    const float out = (static_cast<float>(i) - 2) / 2,
                size = width * (0.42f - 0.2f * std::abs(out)) * chance.Between(0.85f, 1.15f);
    // Dividing by kFar turns metres along the sky into radians: the outermost heap of a cloud 26
    // wide sits 14.3 m aside, or 0.11.
    const Vector3 at = Around(angle + out * width * 0.55f / kFar, kFar - 4, height + chance.Between(-0.2f, 0.3f));
    const Color sky = SkyAt(angle, height);
    build.Puff(at, {size, size * 0.2f, size * 0.1f}, Mix(sky, Hex(0xF3B3B0), 0.35f), Mix(sky, Hex(0xFFF4E2), 0.7f), 12);
  }
}

/// All around, with hills on the other shore, clouds, and the moon.
Part Horizon() {
  Part part{.name = "horizon"};
  constexpr int kAround = 48;
  std::vector<std::vector<Sculpture::Point>> sky;
  // The rows include the heights where SkyAt changes colour, so blending straight between rows
  // keeps its bands.
  for (const float height : {-4.0f, 6.0f, 12.0f, 19.0f, 26.0f, 36.0f, 46.0f, 72.0f, 130.0f}) {
    sky.emplace_back();
    // The last point repeats the first one a full turn later, which closes the ring.
    for (int j = 0; j <= kAround; ++j) {
      const float angle = kTurn * static_cast<float>(j) / kAround - kTurn / 2;
      sky.back().push_back({Around(angle, kFar, height), SkyAt(angle, height)});
    }
  }
  part.glow.AddSheet(sky, {});

  Builder build(part.glow);
  const auto disc = [&](float angle, float height, float radius, Color color, Color rim) {
    std::vector<std::vector<Sculpture::Point>> rows(2);
    // A quarter turn on at distance 1 is a unit step sideways, so the disc faces the origin.
    const Vector3 middle = Around(angle, kFar - 2.5f, height), right = Around(angle + kTurn / 4, 1, 0);
    for (int i = 0; i <= 32; ++i) {
      const float turn = kTurn * static_cast<float>(i) / 32;
      rows[0].push_back({middle + right * (std::cos(turn) * radius) + engine::kUp * (std::sin(turn) * radius), rim});
      // The second row is the middle, repeated for all 33 rim points and 0.2 m nearer to the
      // viewer.
      rows[1].push_back({middle - Around(angle, 0.2f, 0), color});
    }
    part.glow.AddSheet(rows, {});
  };
  const float moon = -0.025f;
  // The rim of a halo has no alpha, so it fades out without an edge around the smaller disc.
  disc(moon, 20, 10, Hex(0xFFF3E2, 0.45f), Hex(0xFFF3E2, 0));
  disc(moon, 20, 3, Hex(0xFFFBEF), Hex(0xFFF6E0));
  disc(kSunAngle, 14, 34, Hex(0xFFF0C0, 0.8f), Hex(0xFFF0C0, 0));
  disc(kSunAngle, 14, 5, Hex(0xFFFDF0), Hex(0xFFF6D0));
  AddCloud(part.glow, -0.42f, 26, 26, 3);
  AddCloud(part.glow, 0.22f, 33, 34, 4);
  AddCloud(part.glow, 0.62f, 21, 20, 5);
  AddCloud(part.glow, 1.5f, 28, 36, 6);
  AddCloud(part.glow, -1.4f, 24, 30, 7);
  AddCloud(part.glow, 3.0f, 30, 34, 8);

  const auto hills = [&](float distance, float height, float shift, Color color) {
    std::vector<std::vector<Sculpture::Point>> land(3);
    for (int j = 0; j <= 120; ++j) {
      const float angle = kTurn * static_cast<float>(j) / 120 - kTurn / 2;
      // Whole multiples of the angle let the ridge meet itself after a full turn. The waves add up
      // to at most 0.48, so the top stays between 0.02 and 0.98 of the height.
      const float top = height * (0.5f + 0.26f * std::sin(angle * 5 + shift) +
                                  0.16f * std::sin(angle * 11 + shift * 3) + 0.06f * std::sin(angle * 23 + shift));
      const Color mist = Mix(color, SkyAt(angle, 2), 0.55f);
      land[0].push_back({Around(angle, distance, -3), mist});
      land[1].push_back({Around(angle, distance, 0.5f), mist});
      land[2].push_back({Around(angle, distance, top), color});
    }
    part.glow.AddSheet(land, {});
  };
  // Nearer hills are lower, so the farther ridges can be seen over them.
  hills(122, 17, 0.4f, Hex(0xBDB0CC));
  hills(118, 10.5f, 2.4f, Hex(0x98A2C2));
  hills(114, 6, 4.1f, Hex(0x7F9AA8));
  return part;
}

/// Bright and shallow in the middle, deep farther out, with small waves that catch the light.
Part Sea() {
  Part part{.name = "sea"};
  const auto water = [](Vector3 place) {
    const float out = glm::length(place);
    const Color deep = Mix(Mix(kShallows, kWall, 0.12f), Mix(kSea, kShallows, 0.18f), Over(out, 9, 42));
    return Mix(deep, Hex(0xB9C4D4), 0.75f * Over(out, 45, 118));
  };
  // Rings lie closer together near the middle, where the water changes colour fastest. The last
  // one lies beyond the farthest hills, at 122 m.
  constexpr float kRings[] = {0, 6, 10, 14, 19, 25, 33, 44, 58, 76, 98, 126};
  std::vector<std::vector<Sculpture::Point>> rows;
  for (const float out : kRings) {
    rows.emplace_back();
    for (int j = 0; j <= 40; ++j) {
      const Vector3 place = Around(-kTurn * static_cast<float>(j) / 40, out, 0);
      rows.back().push_back({place, water(place)});
    }
  }
  // The order of the rows and the minus in the angle together set the sheet's winding; changing
  // just one of them would turn it over.
  std::ranges::reverse(rows);
  part.glow.AddSheet(rows, {});

  Builder build(part.glow);
  Chance chance(11);
  for (int i = 0; i < 300; ++i) {
    // The power gathers waves near the middle: a draw of 0.25 becomes 0.125, which is 18.5 m out
    // instead of 29.
    const float out = 8 + 84 * std::pow(chance.Between(0, 1), 1.5f);
    const Vector3 place = Around(chance.Between(-3.14f, 3.14f), out, 0.03f);
    const float size = chance.Between(0.35f, 0.8f) * (1 + out / 30);
    const Color light = Mix(water(place), Hex(0xFFF1DC), chance.Between(0.16f, 0.42f));
    build.Disc(place, {size, 0.035f + out * 0.0022f}, light, light, 8);
  }
  return part;
}

}  // namespace

std::vector<Part> MakeDistance() { return {Horizon(), Sea()}; }

}  // namespace scenery
