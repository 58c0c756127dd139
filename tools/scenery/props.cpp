/*
 * Models small loose things, one free function for each Part, and MakeProps returns them as one
 * list. Most of the forms are tubes: rows of rings along an axis, where a ring of radius 0 closes
 * an end and two rings at one spot make a sharp edge. What is lit by the sun goes into shape, and
 * what shines by itself goes into glow. Parts with stays = false get no shadow painted on the
 * ground.
 */
#include <cmath>

#include "tools/scenery/parts.h"

namespace scenery {

/// Lies flat around its middle.
static Part LifeRing() {
  Part part{.name = "life_ring"};
  constexpr int kAround = 24, kAcross = 8;
  constexpr float kTurn = 2 * static_cast<float>(M_PI);
  std::vector<std::vector<Sculpture::Point>> ring(kAcross + 1);
  // Both loops run one step past a full turn, so the last row and column lie on the first and
  // close the ring. The colours meet there too, since 24 % 6 is 0 like the first column. The tube
  // reaches from 0.165 to 0.315 out.
  for (int i = 0; i <= kAcross; ++i) {
    const float slope = -kTurn * static_cast<float>(i) / kAcross;
    for (int j = 0; j <= kAround; ++j) {
      const float angle = kTurn * static_cast<float>(j) / kAround, out = 0.24f + 0.075f * std::cos(slope);
      const Color color = j % 6 < 2 ? kRoof : kWall;
      ring[i].push_back({{out * std::cos(angle), 0.06f * std::sin(slope), out * std::sin(angle)}, color});
    }
  }
  part.shape.AddSheet(ring, {});
  return part;
}

/// Looks along z.
static Part Fish() {
  Part part{.name = "fish"};
  const auto cut = [](float z, float wide, float high, Color color) {
    return figures::Ring{{0, 0, z}, {wide, high}, color, {}};
  };
  constexpr Color kScales = Hex(0x7FB6CF), kFin = Hex(0x3E6C9B);
  // The ring at -0.16 is there twice, once in each colour, so the tail ends in a hard line instead
  // of fading into the scales.
  part.shape.AddTube({cut(-0.25f, 0, 0, kFin), cut(-0.24f, 0.008f, 0.085f, kFin), cut(-0.16f, 0.014f, 0.022f, kFin),
                      cut(-0.16f, 0.014f, 0.022f, kScales), cut(-0.05f, 0.045f, 0.075f, kScales),
                      cut(0.07f, 0.05f, 0.078f, kScales), cut(0.16f, 0.03f, 0.045f, kScales), cut(0.2f, 0, 0, kScales)},
                     10);
  Builder build(part.shape);
  for (const float side : {1.0f, -1.0f}) build.Ball({0.036f * side, 0.02f, 0.12f}, {0.012f, 0.018f, 0.018f}, kNight, 7);
  return part;
}

static Part Anvil() {
  Part part{.name = "anvil"};
  Builder build(part.shape);
  constexpr Color kIron = Hex(0x4A5570), kBright = Hex(0x8C9AB5);
  // The boxes are placed by the middle of their underside and stacked without gaps: 0 + 0.18, then
  // 0.18 + 0.34 = 0.52, then 0.52 + 0.34 = 0.86.
  build.Box({0, 0, 0}, {0.9f, 0.18f, 0.7f}, kIron);
  build.Box({0, 0.18f, 0}, {0.46f, 0.34f, 0.4f}, kIron);
  build.Box({0.04f, 0.52f, 0}, {1.1f, 0.34f, 0.56f}, kIron);
  build.Box({0.04f, 0.86f, 0}, {1.04f, 0.03f, 0.5f}, kBright);
  // The horn starts at x = -0.5, just inside the block that ends at -0.51, so no gap shows between
  // them.
  const auto horn = [](float x, float radius) { return figures::Ring{{x, 0.74f, 0}, {radius, radius}, kIron, {}}; };
  part.shape.AddTube({horn(-0.5f, 0.16f), horn(-0.8f, 0.1f), horn(-1.02f, 0)}, 9);
  return part;
}

/// One that glows, with a small lamp before its nose. It purrs.
static Part LanternFish() {
  Part part{.name = "lantern", .stays = false};
  // Two builders fill one part: bright adds the body and the lamp to the glow, build adds the dark
  // eye and the stalk to the shape. The eye is on the -z side, so that is the side to show.
  Builder build(part.shape), bright(part.glow);
  bright.Puff({0, 0.34f, 0}, {0.3f, 0.25f, 0.22f}, Hex(0xF4A940), Hex(0xFFE9A8), 16);
  for (const float up : {-1.0f, 1.0f})
    bright.Rod({-0.26f, 0.34f, 0}, {-0.5f, 0.34f + up * 0.17f, 0}, 0.07f, Hex(0xF6A05A), 7);
  bright.Puff({-0.02f, 0.6f, 0}, {0.16f, 0.1f, 0.04f}, Hex(0xF4A940), Hex(0xF6A05A), 8);
  build.Ball({0.15f, 0.4f, -0.185f}, {0.055f, 0.065f, 0.03f}, kNight, 10);
  bright.Ball({0.17f, 0.425f, -0.215f}, {0.02f, 0.022f, 0.01f}, kWall, 6);
  build.Rod({0.12f, 0.57f, 0}, {0.3f, 0.76f, 0}, 0.016f, kDark, 5);
  build.Rod({0.3f, 0.76f, 0}, {0.44f, 0.68f, 0}, 0.016f, kDark, 5);
  bright.Puff({0.46f, 0.62f, 0}, {0.08f, 0.08f, 0.08f}, Hex(0xFFF6D8), Hex(0xFFF6D8), 9);
  return part;
}

static Part Shell() {
  Part part{.name = "shell", .size = {0.9f, 0.5f, 0.9f}, .stays = false};
  Builder build(part.shape);
  for (int i = -3; i <= 3; ++i) {  // ribs that spread like a fan
    const float side = static_cast<float>(i) / 3, turn = side * 1.15f;
    const Vector3 foot(0.06f * side, 0.08f, -0.16f),
        top = foot + Vector3(std::sin(turn) * 0.34f, 0.34f * std::cos(turn * 0.8f), 0.14f);
    // For i = -3 and -1 the remainder is -1, which still counts as true, so the light and dark
    // ribs are the same on both sides.
    const Color rib = Mix(kRoof, kWall, i % 2 ? 0.75f : 0.35f);
    part.shape.AddTube({{foot, {0, 0}, rib, {}},
                        {foot + (top - foot) * 0.3f, {0.04f, 0.05f}, rib, {}},
                        {foot + (top - foot) * 0.85f, {0.075f, 0.07f}, Mix(rib, kWall, 0.3f), {}},
                        {top, {0, 0}, kWall, {}}},
                       8);
  }
  build.Ball({0, 0.07f, -0.17f}, {0.12f, 0.06f, 0.06f}, kRoof, 8);
  return part;
}

static Part Bottle() {
  Part part{.name = "bottle", .size = {0.9f, 0.6f, 0.9f}, .stays = false};
  const auto ring = [](float x, float radius, Color color) {
    return figures::Ring{{x, 0.17f, 0}, {radius, radius}, color, {}};
  };
  const Color glass = Mix(kLeaves, kShallows, 0.5f), paper = Hex(0xFFF1D6);
  // The bottle lies along x with its axis at 0.17, as high as the paper label is thick, so the
  // label touches the ground. Doubled rings at -0.25 and 0 lift the label 0.005 off the glass, and
  // those at 0.42 set off the cork.
  part.shape.AddTube({ring(-0.4f, 0, glass), ring(-0.4f, 0.16f, glass), ring(-0.25f, 0.165f, glass),
                      ring(-0.25f, 0.17f, paper), ring(0, 0.17f, paper), ring(0, 0.165f, glass),
                      ring(0.1f, 0.16f, Mix(glass, kWall, 0.3f)), ring(0.26f, 0.06f, glass), ring(0.42f, 0.06f, glass),
                      ring(0.42f, 0.07f, kWood), ring(0.5f, 0.06f, kWood), ring(0.5f, 0, kWood)},
                     12);
  return part;
}

std::vector<Part> MakeProps() { return {LifeRing(), Fish(), Anvil(), LanternFish(), Shell(), Bottle()}; }

}  // namespace scenery
