/*
 * Models the harbour: its lights, goods, boat, woodwork and masonry, one function for each Part,
 * which MakeQuay returns as one list. Scenes ask for a part by its name string and not by its
 * function, and the two can differ, as with "gull" and "quay". Solid things go into shape; lamp
 * glass, sails, the beam and the halo go into glow, which casts no painted shadow. Lengths are in
 * metres with y up.
 */
#include <cmath>

#include "tools/scenery/parts.h"

namespace scenery {

namespace {

using figures::Ring;

constexpr float kTurn = 2 * static_cast<float>(M_PI);

// Scene::LightOn compares names with "lamp" and adds a light at the foot of each one, so under
// another name this part would no longer light the painted ground.
Part Lamp() {
  Part part{.name = "lamp", .size = {0.3f, 3, 0.3f}};
  Builder build(part.shape);
  build.Pole({0, 0, 0}, 0.18f, 0.22f, kNight);
  build.Pole({0, 0.18f, 0}, 0.3f, 0.13f, kNight);
  build.Pole({0, 0.48f, 0}, 2.2f, 0.06f, kNight);
  build.Pole({0, 2.66f, 0}, 0.08f, 0.2f, kNight);
  build.Cone({0, 3.2f, 0}, 0.26f, 0.32f, kNight);
  build.Ball({0, 3.48f, 0}, {0.05f, 0.06f, 0.05f}, kNight, 7);
  Builder(part.glow).Puff({0, 2.97f, 0}, {0.23f, 0.27f, 0.23f}, Hex(0xFFD98A), Hex(0xFFF6D8), 12);
  return part;
}

/// Small lamps on a rope between two posts, 6 m apart.
Part Lanterns() {
  Part part{.name = "lanterns"};
  Builder build(part.shape);
  // A parabola stands in for the hanging rope: 3.1 high at both ends and 3.1 - 2.4 * 0.25 = 2.5 in
  // the middle. The parameter is the share of the way along and hides the Part of the same name.
  const auto rope = [](float part) { return Vector3(-3 + 6 * part, 3.1f - 2.4f * part * (1 - part), 0); };
  constexpr int kPieces = 12;
  for (int i = 0; i < kPieces; ++i) build.Rod(rope(i / 12.0f), rope((i + 1) / 12.0f), 0.018f, kNight, 4);
  // Odd joints give six lamps, hung 0.2 below the rope. i / 2 % 3 runs 0, 1, 2, 0, 1, 2, so
  // neighbours differ in colour.
  for (int i = 1; i < kPieces; i += 2) {
    const Vector3 at = rope(i / 12.0f) - Vector3(0, 0.2f, 0);
    const Color colors[] = {Hex(0xFFD98A), Hex(0xFFB08A), Hex(0xFFE9B8)};
    const Color color = colors[i / 2 % 3];
    build.Pole(at + Vector3(0, 0.12f, 0), 0.08f, 0.05f, kNight, 6);
    Builder(part.glow).Puff(at, {0.13f, 0.15f, 0.13f}, Dark(color, 0.94f), Mix(color, kWall, 0.5f), 10);
  }
  return part;
}

Part Barrel() {
  Part part{.name = "barrel", .size = {0.8f, 1, 0.8f}};
  const auto ring = [](float y, float radius, Color color) { return Ring{{0, y, 0}, {radius, radius}, color, {}}; };
  const Color staves = Mix(kWood, kSand, 0.15f);
  // From the bottom up. Two rings at one height change the colour or the radius at once, which
  // makes the two hoops, 0.22 to 0.3 and 0.7 to 0.78, stand out 0.01 from the staves with clear
  // edges.
  part.shape.AddTube(
      {ring(0, 0.33f, kDark), ring(0.22f, 0.4f, staves), ring(0.22f, 0.41f, kNight), ring(0.3f, 0.42f, kNight),
       ring(0.3f, 0.41f, staves), ring(0.7f, 0.41f, staves), ring(0.7f, 0.42f, kNight), ring(0.78f, 0.41f, kNight),
       ring(0.78f, 0.4f, staves), ring(1, 0.33f, staves)},
      14);
  // The top is a second tube folded inwards: over the rim from 0.33 to 0.29, down to 0.95, and
  // then flat to the middle.
  part.shape.AddTube({ring(1, 0.33f, kWood), ring(1.001f, 0.29f, kWood), ring(0.95f, 0.29f, kDark),
                      ring(0.951f, 0, Mix(kWood, kSand, 0.4f))},
                     14);
  return part;
}

Part Crate() {
  Part part{.name = "crate", .size = {1, 1, 1}};
  Builder build(part.shape);
  build.Box({0, 0, 0}, {0.94f, 0.94f, 0.94f}, Mix(kWood, kSand, 0.45f));
  // x also serves as z for the rails along the other two sides, so two passes finish all four. The
  // posts end at 0.43 + 0.07 = 0.5, which gives the full size of 1, and the factor 1.06 pushes the
  // lower rails just out of the planks.
  for (const float x : {-0.43f, 0.43f}) {
    for (const float z : {-0.43f, 0.43f}) build.Box({x, 0, z}, {0.14f, 1, 0.14f}, kWood);
    build.Box({x, 0.86f, 0}, {0.12f, 0.13f, 0.8f}, kWood);
    build.Box({0, 0.86f, x}, {0.8f, 0.13f, 0.12f}, kWood);
    build.Box({x * 1.06f, 0, 0}, {0.04f, 0.13f, 0.8f}, kWood);
    build.Box({0, 0, x * 1.06f}, {0.8f, 0.13f, 0.04f}, kWood);
  }
  return part;
}

/// Today's catch.
Part FishCrate() {
  Part part{.name = "fish_crate", .size = {1.2f, 0.5f, 0.8f}};
  Builder build(part.shape);
  const Color wood = Mix(kWood, kSand, 0.5f);
  build.Box({0, 0, 0}, {1.1f, 0.24f, 0.7f}, Dark(wood, 0.7f));
  for (const float side : {-1.0f, 1.0f}) {
    build.Box({0, 0, side * 0.36f}, {1.2f, 0.4f, 0.06f}, wood);
    build.Box({side * 0.58f, 0, 0}, {0.06f, 0.4f, 0.72f}, wood);
  }
  Chance chance(8);
  for (int i = 0; i < 9; ++i) {
    // Five fish lie side by side, and the other four lie 0.07 higher on top of them: i = 7 gives
    // column 2, x = 0, and layer 1, y = 0.37.
    const Vector3 at(-0.42f + 0.21f * (i % 5), 0.3f + 0.07f * (i / 5), i < 5 ? 0.02f : -0.02f);
    const Color scales = Mix(Hex(0x7FB6CF), i % 3 ? kSea : kRoof, i % 3 ? 0.2f : 0.5f);
    build.Puff(at, {0.075f, 0.07f, 0.25f}, scales, Mix(scales, kWall, 0.45f), 8);
    build.Cone(at + Vector3(0, -0.02f, chance.Between(0.24f, 0.28f)), 0.08f, 0.07f, scales, 5);
  }
  return part;
}

Part Bench() {
  Part part{.name = "bench", .size = {2, 0.6f, 0.6f}};
  Builder build(part.shape);
  const Color wood = Mix(kWood, kSand, 0.2f);
  for (const float z : {-0.17f, 0.0f, 0.17f}) build.Box({0, 0.42f, z}, {2, 0.07f, 0.15f}, wood);
  for (const float y : {0.62f, 0.8f}) build.Box({0, y, 0.28f}, {2, 0.13f, 0.06f}, wood);
  for (const float x : {-0.8f, 0.8f}) {
    build.Box({x, 0, 0}, {0.1f, 0.44f, 0.42f}, kNight);
    build.Box({x, 0.4f, 0.33f}, {0.1f, 0.55f, 0.05f}, kNight);
  }
  return part;
}

/// Where ships are made fast, with a rope around it.
Part Bollard() {
  Part part{.name = "bollard", .size = {0.5f, 0.6f, 0.5f}};
  Builder build(part.shape);
  build.Pole({0, 0, 0}, 0.5f, 0.16f, kNight, 12);
  build.Puff({0, 0.52f, 0}, {0.24f, 0.11f, 0.24f}, kNight, Mix(kNight, kSea, 0.5f), 12);
  // Each turn of rope is a bulge 0.07 high that begins where the last one ended, from 0.12 up to
  // 0.33. Its inner radius of 0.17 clears the post's 0.16.
  for (int i = 0; i < 3; ++i) {
    const float height = 0.12f + 0.07f * i;
    part.shape.AddTube({{{0, height, 0}, {0.17f, 0.17f}, kWood, {}},
                        {{0, height + 0.035f, 0}, {0.22f, 0.22f}, kSand, {}},
                        {{0, height + 0.07f, 0}, {0.17f, 0.17f}, kWood, {}}},
                       12);
  }
  return part;
}

/// It moves on the water by itself.
Part Boat() {
  Part part{.name = "boat", .size = {1.8f, 1, 4}};
  Builder build(part.shape);
  // From the stern to the bow: half the width at the gunwale, and how high that is.
  constexpr float kCuts[][3] = {{-1.95f, 0.5f, 0.94f}, {-1.2f, 0.78f, 0.86f}, {-0.2f, 0.88f, 0.83f},
                                {0.8f, 0.76f, 0.88f},  {1.6f, 0.42f, 1.02f},  {2.2f, 0.03f, 1.24f}};
  constexpr int kAcross = 8;
  // Bends a sheet through the cuts, in an arc from one side over the keel to the other. The keel
  // lies 0.9 below top, but less so beyond z = 1: at the bow 0.9 * 0.7 = 0.63, so it rises there.
  // A smaller wide makes the skin narrower and lifts it by 1 - wide, so the inner skin at 0.93
  // stays within the outer one. Reversing the rows turns the sheet's winding around; the outer
  // skin does so and the inner one doesn't.
  const auto skin = [&](float wide, Color low, Color high, bool from_inside) {
    std::vector<std::vector<Sculpture::Point>> rows;
    for (const auto& [z, half, top] : kCuts) {
      rows.emplace_back();
      for (int i = 0; i <= kAcross; ++i) {
        const float side = 2.0f * i / kAcross - 1, round = std::cos(side * 1.45f),
                    height = top - 0.9f * round * (1 - 0.25f * std::max(0.0f, z - 1));
        const Vector3 point(std::sin(side * 1.45f) * half * wide, height + (1 - wide), z * (wide + 0.01f));
        rows.back().push_back({point, std::abs(side) > 0.7f ? high : low});
      }
    }
    if (from_inside) std::ranges::reverse(rows);
    part.shape.AddSheet(rows, {});
  };
  skin(1, Dark(kRoof, 0.85f), kRoof, true);
  skin(0.93f, Mix(kWood, kSand, 0.2f), Mix(kWood, kSand, 0.5f), false);
  for (size_t i = 0; i + 1 < std::size(kCuts); ++i) {  // a white edge all around
    const auto &a = kCuts[i], &b = kCuts[i + 1];
    for (const float side : {-1.0f, 1.0f})
      build.Rod({side * a[1], a[2], a[0]}, {side * b[1], b[2], b[0]}, 0.05f, kWall, 6);
  }
  // Closes the stern. These numbers repeat the first row of kCuts, half width 0.5 and top 0.94,
  // and must change together with it.
  build.Rod({-0.5f, 0.94f, -1.95f}, {0.5f, 0.94f, -1.95f}, 0.05f, kWall, 6);
  build.Face({-0.5f, 0.1f, -1.93f}, {1, 0, 0}, {0, 0.84f, 0}, kRoof);
  for (const float z : {-1.1f, 0.5f}) build.Box({0, 0.62f, z}, {1.4f, 0.07f, 0.36f}, Mix(kWood, kSand, 0.4f));
  build.Rod({0, 0.2f, 0.6f}, {0, 4.7f, 0.6f}, 0.06f, kWood, 8);
  build.Rod({0, 1.45f, 0.62f}, {0, 1.35f, -1.75f}, 0.045f, kWood, 6);

  // Sails full of wind. The sun shines through them, so they are bright from both sides.
  const auto sail = [&](Vector3 foot, Vector3 end, Vector3 top, float belly, Color color) {
    constexpr int kFine = 6;
    std::vector<std::vector<Sculpture::Point>> rows(kFine + 1);
    for (int i = 0; i <= kFine; ++i) {
      const float up = static_cast<float>(i) / kFine;
      for (int j = 0; j <= kFine; ++j) {
        const float out = static_cast<float>(j) / kFine;
        // How far the wind pushes this point out, at most 1. It is 0 along the edge from foot to
        // top, where out is 0, so that edge stays straight at the mast; the free edge still gets
        // sin(2.6), about half.
        const float full = std::sin(out * 2.6f) * std::sin(0.35f + up * 2.6f) * (1 - up * 0.5f);
        // The way towards end shrinks with 1 - up, so the rows get shorter and the sheet narrows
        // into a triangle at the top.
        const Vector3 point = foot + (top - foot) * up + (end - foot) * (out * (1 - up)) + Vector3(belly * full, 0, 0);
        // The three shares add up to 1 at most, so Mix stays between the two colours: the full and
        // the high parts of the sail are the brighter ones.
        rows[i].push_back({point, Mix(Dark(color, 0.82f), Mix(color, kWall, 0.3f), 0.25f + 0.55f * full + 0.2f * up)});
      }
    }
    part.glow.AddSheet(rows, {});
  };
  sail({0, 1.55f, 0.52f}, {0, 1.45f, -1.65f}, {0, 4.5f, 0.54f}, 0.34f, Hex(0xFFF1D6));
  sail({0, 1.25f, 2.05f}, {0, 1.5f, 0.72f}, {0, 3.9f, 0.68f}, 0.26f, Hex(0xF6A58E));
  // The flag is two faces 0.02 apart. The second starts from the far end and runs back, so the two
  // face opposite ways.
  build.Face({0.01f, 4.5f, 0.6f}, {0, -0.1f, -0.5f}, {0, 0.2f, 0}, kLight, 1);
  build.Face({-0.01f, 4.4f, 0.1f}, {0, 0.1f, 0.5f}, {0, 0.2f, 0}, kLight, 1);
  return part;
}

/// It sits on a post and thinks of fish.
Part SittingGull() {
  Part part{.name = "gull"};
  Builder build(part.shape);
  const Color white = Hex(0xFBF8F2), gray = Hex(0x9AA8BA);
  build.Puff({0, 0.2f, 0}, {0.13f, 0.15f, 0.24f}, Dark(white, 0.9f), white, 12);
  for (const float side : {-1.0f, 1.0f}) {
    build.Puff({side * 0.09f, 0.22f, -0.05f}, {0.06f, 0.11f, 0.24f}, gray, Mix(gray, white, 0.3f), 10);
    build.Ball({side * 0.055f, 0.45f, 0.2f}, {0.014f, 0.018f, 0.014f}, kNight, 6);
    build.Rod({side * 0.05f, 0, 0}, {side * 0.05f, 0.08f, 0}, 0.012f, kLight, 5);
  }
  build.Puff({0, 0.43f, 0.15f}, {0.085f, 0.09f, 0.09f}, white, white, 10);
  build.Rod({0, 0.42f, 0.22f}, {0, 0.4f, 0.32f}, 0.024f, Hex(0xF4A940), 6);
  build.Rod({0, 0.2f, -0.2f}, {0, 0.22f, -0.36f}, 0.04f, kNight, 6);
  return part;
}

Part Pier() {
  Part part{.name = "pier"};
  Builder build(part.shape);
  for (int i = 0; i < 6; ++i) {
    const Color plank = Mix(kWood, kSand, i % 2 ? 0.5f : i % 3 ? 0.38f : 0.44f);
    // Planks are 0.45 wide and 0.5 apart, which leaves gaps of 0.05. Six of them take up 3 m.
    build.Box({0.02f * (i % 3), -0.12f, -1.25f + 0.5f * i}, {2.4f, 0.14f, 0.45f}, plank);
  }
  for (const float x : {-1.12f, 1.12f}) {
    build.Pole({x, -1.5f, 1.1f}, 2.15f, 0.12f, kDark);
    build.Pole({x, 0.58f, 1.1f}, 0.09f, 0.14f, kWall);
    for (int i = 0; i < 6; ++i) {  // a rope from post to post
      const auto at = [&](int piece) {
        // The rope hangs from 0.5 down to 0.25 and ends at z = 1.1 - 3 = -1.9. That is where the
        // posts of another pier stand when it is set 3 m further back.
        return Vector3(x, 0.5f - 0.25f * std::sin(static_cast<float>(M_PI) * piece / 6), 1.1f - 0.5f * piece);
      };
      build.Rod(at(i), at(i + 1), 0.028f, kSand, 5);
    }
  }
  return part;
}

/// It turns about its left edge.
Part Door() {
  Part part{.name = "door"};
  const Wall leaf{{0, 0, 0.04f}};
  Builder build(part.shape);
  // Centred at half its width, the leaf reaches from x = 0 to 1.1, which puts the hinge on the
  // part's origin.
  build.Box({0.55f, 0, 0}, {1.1f, 2.1f, 0.1f}, kShallows);
  for (const float x : {0.12f, 0.6f}) {
    build.Board(leaf, {x, 0.2f}, {0.38f, 0.8f}, 0.12f, Mix(kShallows, kWall, 0.14f), 0.85f);
    build.Board(leaf, {x, 1.15f}, {0.38f, 0.75f}, 0.12f, Mix(kShallows, kWall, 0.14f), 0.85f);
  }
  build.Ball({0.97f, 1.05f, -0.1f}, {0.06f, 0.06f, 0.06f}, kLight, 8);
  return part;
}

Part QuayWall() {
  Part part{.name = "quay"};
  Builder build(part.shape);
  Chance chance(4);
  for (int row = 0; row < 3; ++row) {  // big stones, seen from the sea
    for (int i = 0; i < 24; ++i) {
      // The middle row is shifted by 0.5, so its joints don't lie above those of the row below.
      const float x = -23.5f + 2 * i + (row % 2 ? 0.5f : 0);
      build.Box({x, -1.6f + 0.55f * row, 0}, {1.96f, 0.54f, 0.8f}, Mix(kStone, kWall, chance.Between(0.05f, 0.3f)));
    }
  }
  // The slabs start at 0.02, a little below the top of the stones at 0.04, so there is no slit
  // between them.
  for (int i = 0; i < 20; ++i)
    build.Box({-22.8f + 2.4f * i, 0.02f, 0.05f}, {2.34f, 0.16f, 1}, Mix(kStone, kSand, chance.Between(0.35f, 0.55f)));
  return part;
}

/// What one sees of the lighthouse's light: it reaches over the water, and fades away.
Part Beam() {
  Part part{.name = "beam", .adds_light = true};
  // One cone of light to each side along x. It widens from 0.4 to 2.9 while alpha falls from 0.42
  // to 0, so there is no visible end.
  for (const float side : {-1.0f, 1.0f}) {
    const auto ring = [&](float out, float radius, float alpha) {
      return Ring{{side * out, 0, 0}, {radius, radius}, Hex(0xFFE9B0, alpha), {}};
    };
    part.glow.AddTube({ring(0.6f, 0.4f, 0.42f), ring(8, 0.9f, 0.24f), ring(20, 1.7f, 0.1f), ring(38, 2.9f, 0)}, 14);
  }
  return part;
}

/// Around a lamp, as seen along z.
Part Halo() {
  Part part{.name = "halo", .adds_light = true};
  // Two discs on one centre, a small bright one and a wide faint one, so the light falls off
  // quickly at first and then slowly. The outer row has alpha 0. The centre is repeated for each
  // column because both rows of the sheet need the same number of points.
  for (const auto& [size, alpha] : {std::pair(1.3f, 0.8f), std::pair(4.0f, 0.4f)}) {
    std::vector<std::vector<Sculpture::Point>> rows(2);
    for (int i = 0; i <= 20; ++i) {
      const float angle = kTurn * static_cast<float>(i) / 20;
      rows[0].push_back({{std::cos(angle) * size, std::sin(angle) * size, 0}, Hex(0xFFE9B0, 0)});
      rows[1].push_back({{0, 0, 0}, Hex(0xFFF0C8, alpha)});
    }
    part.glow.AddSheet(rows, {});
  }
  return part;
}

}  // namespace

std::vector<Part> MakeQuay() {
  return {Lamp(), Lanterns(),    Barrel(), Crate(), FishCrate(), Bench(), Bollard(),
          Boat(), SittingGull(), Pier(),   Door(),  QuayWall(),  Beam(),  Halo()};
}

}  // namespace scenery
