#include <cmath>

#include "tools/scenery/parts.h"

namespace scenery {

/// Lies flat around its middle.
static Part LifeRing() {
  Part part{.name = "life_ring"};
  constexpr int kAround = 24, kAcross = 8;
  constexpr float kTurn = 2 * static_cast<float>(M_PI);
  std::vector<std::vector<Sculpture::Point>> ring(kAcross + 1);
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
  build.Box({0, 0, 0}, {0.9f, 0.18f, 0.7f}, kIron);
  build.Box({0, 0.18f, 0}, {0.46f, 0.34f, 0.4f}, kIron);
  build.Box({0.04f, 0.52f, 0}, {1.1f, 0.34f, 0.56f}, kIron);
  build.Box({0.04f, 0.86f, 0}, {1.04f, 0.03f, 0.5f}, kBright);
  const auto horn = [](float x, float radius) {
    return figures::Ring{{x, 0.74f, 0}, {radius, radius}, kIron, {}};
  };
  part.shape.AddTube({horn(-0.5f, 0.16f), horn(-0.8f, 0.1f), horn(-1.02f, 0)}, 9);
  return part;
}

std::vector<Part> MakeProps() { return {LifeRing(), Fish(), Anvil()}; }

}  // namespace scenery
