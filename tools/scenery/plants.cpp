/*
 * Models the greenery and the stones that stand among it, one free function for each Part, and
 * MakePlants gathers the finished parts into one list. Builder and direct AddTube calls write into
 * the same part.shape, so round tufts and tapering stems end up in one sculpture. Heather and
 * reeds keep the zero size, so people walk through them.
 */
#include <cmath>

#include "tools/scenery/parts.h"

namespace scenery {

static Part Tree() {
  Part part{.name = "tree", .size = {0.7f, 3, 0.7f}};
  Builder build(part.shape);
  part.shape.AddTube({{{0, 0, 0}, {0.3f, 0.3f}, Dark(kWood, 0.65f), {}},
                      {{0.04f, 0.4f, 0}, {0.2f, 0.2f}, Dark(kWood, 0.8f), {}},
                      {{0.08f, 1.3f, 0}, {0.15f, 0.15f}, kWood, {}},
                      {{0, 2.4f, 0.05f}, {0.12f, 0.12f}, kWood, {}}},
                     9);
  const Color shade = Mix(kLeaves, kNight, 0.18f), sun = Mix(kGrass, kLight, 0.28f);
  // light runs from 0 to 1 and brightens the top more than the bottom: at 0.9 the lower colour
  // goes 36% of the way to sun, the upper one 93.5%.
  const auto leaves = [&](Vector3 at, float radius, float light) {
    build.Puff(at, {radius, radius * 0.86f, radius}, Mix(shade, sun, light * 0.4f),
               Mix(kLeaves, sun, 0.35f + light * 0.65f), 14);
  };
  leaves({0, 2.6f, 0}, 1.2f, 0);
  leaves({0.8f, 2.75f, 0.15f}, 0.72f, 0.3f);
  leaves({-0.82f, 2.8f, -0.1f}, 0.75f, 0.25f);
  leaves({0.3f, 3.4f, 0.25f}, 0.85f, 0.8f);
  leaves({-0.42f, 3.35f, -0.3f}, 0.75f, 0.9f);
  return part;
}

static Part Pine() {
  Part part{.name = "pine", .size = {0.6f, 3, 0.6f}};
  Builder build(part.shape);
  build.Pole({0, 0, 0}, 1, 0.17f, kWood);
  const Color green = Mix(kLeaves, kNight, 0.3f);
  // The cones start 0.72 apart but are 1.55 to 1.13 high, so the next one hides the tip below it:
  // the first ends at 2.25, the second begins at 1.42.
  for (int i = 0; i < 4; ++i) {
    const float at = static_cast<float>(i);
    build.Cone({0, 0.7f + at * 0.72f, 0}, 1.55f - at * 0.14f, 1.25f - at * 0.25f, Mix(green, kGrass, 0.1f + at * 0.16f),
               14);
  }
  return part;
}

static Part Heather() {
  Part part{.name = "heather"};
  Builder build(part.shape);
  build.Puff({0, 0.08f, 0}, {0.55f, 0.3f, 0.5f}, Mix(kLeaves, kNight, 0.2f), kLeaves, 12);
  Chance chance(3);
  for (int i = 0; i < 11; ++i) {
    // Steps of 2.4 radians, close to the golden angle, keep flowers from lining up, and the square
    // root spreads them evenly over the area. The last, i = 10, is 0.40 out and 0.27 high.
    const float angle = 2.4f * i, out = 0.42f * std::sqrt(static_cast<float>(i) / 11);
    const Color flower = Mix(kHeather, kWall, chance.Between(0, 0.35f));
    build.Puff({std::sin(angle) * out, 0.4f - out * out * 0.8f, std::cos(angle) * out}, {0.12f, 0.13f, 0.12f},
               Dark(flower, 0.8f), flower, 7);
  }
  return part;
}

/// Stones that the sea has made round.
static Part Rock() {
  Part part{.name = "rock", .size = {1.5f, 1.1f, 1.3f}};
  Builder build(part.shape);
  const Color low = Mix(kStone, kNight, 0.3f), high = Mix(kStone, kSand, 0.45f);
  build.Puff({-0.1f, 0.2f, 0}, {0.85f, 0.8f, 0.75f}, low, high, 14);
  build.Puff({0.45f, 0.1f, 0.1f}, {0.6f, 0.55f, 0.6f}, low, Mix(high, kWall, 0.15f), 12);
  build.Puff({0.55f, 0, -0.45f}, {0.42f, 0.36f, 0.4f}, low, high, 10);
  build.Puff({-0.65f, 0, -0.4f}, {0.35f, 0.28f, 0.34f}, low, Mix(high, kHeather, 0.15f), 10);
  return part;
}

/// Grass that leans in the wind.
static Part Reeds() {
  Part part{.name = "reeds"};
  Chance chance(5);
  for (int i = 0; i < 16; ++i) {
    const float angle = chance.Between(0, 6.28f), out = chance.Between(0, 0.3f), height = chance.Between(0.5f, 1.05f);
    // The top is spread outwards by 2.2, and the same 0.18 along x for each blade makes the whole
    // tuft lean one way.
    const Vector3 foot(std::sin(angle) * out, 0, std::cos(angle) * out), top = foot * 2.2f + Vector3(0.18f, height, 0);
    const Color tip = Mix(kGrass, kSand, chance.Between(0.3f, 0.8f));
    part.shape.AddTube({{foot, {0.025f, 0.025f}, kLeaves, {}},
                        {(foot + top) / 2.0f + Vector3(-0.04f, 0.06f, 0), {0.02f, 0.02f}, kGrass, {}},
                        {top, {0, 0}, tip, {}}},
                       4);
  }
  return part;
}

std::vector<Part> MakePlants() { return {Tree(), Pine(), Heather(), Rock(), Reeds()}; }

}  // namespace scenery
