/*
 * Builds a table, a bed, a rug and two rooms out of plain shapes. Most solid things go into a
 * part's shape, while walls, window panes, flames and lamp bulbs go into its glow. Room and Hall
 * call Walls first and then hang windows, shelves and lamps in the same part, placed in metres
 * along a Wall as seen from inside. The back wall at z = 5 is written in Walls, Room and Hall
 * alike, so these must change together. Layers that lie on each other are kept some millimetres or
 * centimetres apart, so that their faces don't coincide.
 */
#include <cmath>

#include "tools/scenery/parts.h"

namespace scenery {

namespace {

Part Table() {
  Part part{.name = "table", .size = {2.4f, 0.9f, 1.4f}};
  Builder build(part.shape);
  const Color wood = Mix(kWood, kSand, 0.3f);
  build.Pole({0, 0.78f, 0}, 0.1f, 1.2f, wood, 24);
  build.Pole({0, 0, 0}, 0.8f, 0.14f, kDark);
  build.Pole({0, 0, 0}, 0.08f, 0.5f, kDark, 14);
  // The top ends at 0.78 + 0.1 = 0.88, so this cloth lies 5 mm above it.
  build.Disc({0, 0.885f, 0}, {0.62f, 0.62f}, Hex(0xF6E7CF), Hex(0xE9CFAF), 20);
  build.Puff({0, 1.06f, 0}, {0.25f, 0.2f, 0.25f}, Dark(kShallows, 0.85f), Mix(kShallows, kWall, 0.25f), 14);  // the tea
  build.Ball({0, 1.28f, 0}, {0.05f, 0.05f, 0.05f}, kWall, 7);
  build.Rod({0.2f, 1.02f, 0}, {0.42f, 1.18f, 0}, 0.045f, kShallows, 7);
  for (int i = 0; i < 4; ++i) {
    // A quarter turn between cups; the 0.6 turns them all, so that the spout along x points
    // between two of them.
    const float angle = 1.57f * i + 0.6f;
    const Vector3 cup(std::sin(angle) * 0.85f, 0.88f, std::cos(angle) * 0.85f);
    build.Pole(cup, 0.02f, 0.15f, kWall, 12);
    build.Pole(cup, 0.13f, 0.085f, i % 2 ? kRoof : kWall, 10);
    build.Disc(cup + Vector3(0, 0.135f, 0), {0.07f, 0.07f}, kWood, kWood, 10);
  }
  return part;
}

Part Bed() {
  Part part{.name = "bed", .size = {1.6f, 0.8f, 2.6f}};
  Builder build(part.shape);
  const Color wood = Mix(kWood, kSand, 0.1f);
  build.Box({0, 0.1f, 0}, {1.6f, 0.35f, 2.5f}, wood);
  for (const float x : {-0.74f, 0.74f}) build.Pole({x, 0, -1.2f}, 0.75f, 0.08f, wood);
  build.Box({0, 0.45f, 0}, {1.5f, 0.2f, 2.4f}, kWall);
  build.Box({0, 0.4f, -0.4f}, {1.64f, 0.32f, 1.66f}, kRoof);
  // The stripes stick out 1 cm on both sides of the blanket and reach 0.73 against its 0.72, so
  // they show all around it.
  for (int i = 0; i < 4; ++i) build.Box({0, 0.395f, -1.1f + 0.4f * i}, {1.66f, 0.335f, 0.1f}, Hex(0xFFC9AE));
  // The turned-down sheet covers the blanket's end at z = 0.43 and is a little wider and higher
  // than blanket and stripes.
  build.Box({0, 0.4f, 0.4f}, {1.68f, 0.36f, 0.24f}, kWall);
  build.Puff({0, 0.78f, 0.85f}, {0.58f, 0.17f, 0.32f}, Dark(kWall, 0.93f), kWall, 14);
  build.Box({0, 0, 1.28f}, {1.7f, 1.25f, 0.14f}, wood);
  build.Rod({-0.85f, 1.25f, 1.28f}, {0.85f, 1.25f, 1.28f}, 0.1f, wood, 8);
  return part;
}

// `at` is near the shade and the cord goes up from there. Nothing stops it at the ceiling: in Room
// it ends at 3.75 + 3 = 6.75, above walls of 6.
void HangingLamp(Part& part, Vector3 at, float length) {
  Builder build(part.shape);
  build.Rod(at, at + Vector3(0, length, 0), 0.025f, kNight, 5);
  build.Cone(at - Vector3(0, 0.08f, 0), 0.34f, 0.42f, kShallows, 14);
  Builder(part.glow).Puff(at - Vector3(0, 0.14f, 0), {0.19f, 0.17f, 0.19f}, Hex(0xFFF6D8), Hex(0xFFD98A), 10);
}

/// The sea at night, through a window with curtains.
void SeaWindow(Part& part, const Wall& wall, Vector2 corner, Vector2 size) {
  // `corner` and `size` are those of the panes; the frame, sill and curtains reach beyond them.
  // Things are layered by their distance from the wall: panes at 0.1, glitter at 0.11, bars to
  // 0.14, and curtains at 0.2.
  Builder build(part.shape), bright(part.glow);
  build.Board(wall, corner - Vector2(0.16f), size + Vector2(0.32f), 0.08f, kWood);
  const auto face = [&](float x, float y, float wide, float high, float out, Color color, float foot) {
    bright.Face(wall.At(corner.x + x, corner.y + y, out), wall.right * wide, engine::kUp * high, color, foot);
  };
  // The sky takes the upper 0.64 and the sea the lower 0.36; the two must add up to 1 to meet at
  // the horizon.
  bright.Wash(wall.At(corner.x, corner.y + size.y * 0.36f, 0.1f), wall.right * size.x, engine::kUp * (size.y * 0.64f),
              Hex(0xF6C2AE), Hex(0x7C8CC6));
  face(0, 0, size.x, size.y * 0.36f, 0.1f, Hex(0x5E86B0), 0.75f);
  bright.Ball(wall.At(corner.x + size.x * 0.7f, corner.y + size.y * 0.74f, 0.1f), {0.17f, 0.17f, 0.03f}, Hex(0xFFF3D2),
              14);
  // The moon's glitter: each strip is lower and 6 cm narrower than the one before, and starts 5 cm
  // farther right, so they stay nearly under the moon.
  for (int i = 0; i < 3; ++i)
    face(size.x * 0.7f - 0.16f + 0.05f * i, size.y * (0.28f - 0.08f * i), 0.32f - 0.06f * i, 0.03f, 0.11f,
         Hex(0xBFD3E6), 1);
  build.Board(wall, {corner.x + size.x / 2 - 0.05f, corner.y}, {0.1f, size.y}, 0.14f, kWood);
  build.Board(wall, {corner.x, corner.y + size.y * 0.5f - 0.04f}, {size.x, 0.08f}, 0.14f, kWood);
  build.Board(wall, {corner.x - 0.3f, corner.y - 0.26f}, {size.x + 0.6f, 0.12f}, 0.3f, Mix(kWood, kSand, 0.25f));
  for (const float side : {-1.0f, 1.0f}) {
    for (int i = 0; i < 4; ++i) {  // folds
      // The first fold hangs 18 cm inside the pane's edge and the others follow outwards. Their
      // tops are drawn back towards the middle by 4 cm more for each, so the curtain spreads at
      // its foot.
      const float x = corner.x + size.x / 2 + side * (size.x / 2 - 0.18f + 0.15f * i);
      build.Rod(wall.At(x, corner.y - 0.2f, 0.2f), wall.At(x - side * 0.04f * i, corner.y + size.y + 0.28f, 0.2f),
                0.09f, i % 2 ? Hex(0xF3A48F) : kRoof, 7);
    }
  }
  build.Rod(wall.At(corner.x - 0.7f, corner.y + size.y + 0.3f, 0.2f),
            wall.At(corner.x + size.x + 0.7f, corner.y + size.y + 0.3f, 0.2f), 0.05f, kDark, 7);
}

void Shelf(Part& part, const Wall& wall, float left, float width, float height, unsigned seed) {
  Builder build(part.shape);
  build.Board(wall, {left, height}, {width, 0.1f}, 0.5f, Mix(kWood, kSand, 0.15f));
  for (const float x : {0.25f, width - 0.25f})
    build.Rod(wall.At(left + x, height - 0.35f), wall.At(left + x, height, 0.4f), 0.04f, kWood, 5);
  Chance chance(seed);
  const Color colors[] = {kRoof, kShallows, kLight, kSea, kHeather, kWall};
  float x = left + 0.15f;
  // Books start before 0.62 of the width and the last may run over by up to 0.17. On a shelf of
  // 2.8 they end by 1.91, clear of the plant, which begins at 2.08; below about 1.85 m of width
  // they could touch.
  for (int i = 0; x < left + width * 0.62f; ++i) {  // books
    const float thick = chance.Between(0.09f, 0.17f);
    // A copy of the wall moved 8 cm out, so the books stand free of it while x and height keep
    // their meaning.
    build.Board({wall.At(0, 0, 0.08f), wall.right}, {x, height + 0.1f}, {thick, chance.Between(0.38f, 0.56f)}, 0.3f,
                Mix(colors[i % 6], kWood, 0.15f));
    x += thick + 0.015f;
  }
  build.Puff(wall.At(left + width * 0.8f, height + 0.25f, 0.25f), {0.13f, 0.17f, 0.13f}, kSea, Mix(kSea, kWall, 0.4f),
             10);
  build.Puff(wall.At(left + width * 0.8f, height + 0.52f, 0.25f), {0.16f, 0.16f, 0.14f}, kLeaves, kGrass, 8);
}

/// Three walls, seen from inside: boards below, plaster above, and beams.
void Walls(Part& part, Vector3 size, Color plaster) {
  // The room's depth is set by back and front, 14 m in all; the width and height come from `size`.
  Builder build(part.shape), bright(part.glow);
  const float x = size.x / 2, back = 5, front = -9;
  // The feet are at the middle of each wall, and the ways to the right are chosen so that Out
  // points into the room: along -z, x and -x.
  const Wall walls[] = {
      {{0, 0, back}}, {{-x, 0, (back + front) / 2}, {0, 0, 1}}, {{x, 0, (back + front) / 2}, {0, 0, -1}}};
  const float widths[] = {size.x, back - front, back - front};
  for (int i = 0; i < 3; ++i) {
    const float wide = widths[i], light = i == 0 ? 1 : 0.88f;
    bright.Face(walls[i].At(-wide / 2, 0), walls[i].right * wide, engine::kUp * (size.y * 0.5f), Dark(plaster, light),
                0.9f);
    // The upper half is darkened to 0.74 and its foot raised by 1 / 0.74, which cancel at the
    // joint. So the plaster goes on without a seam and darkens towards the ceiling.
    bright.Face(walls[i].At(-wide / 2, size.y * 0.5f), walls[i].right * wide, engine::kUp * (size.y * 0.5f),
                Dark(plaster, light * 0.74f), 1 / 0.74f);
    bright.Face(walls[i].At(-wide / 2, 0, 0.04f), walls[i].right * wide, engine::kUp * 1.1f, Dark(kWood, 0.8f * light));
    // Planks of 0.47 at steps of 0.5 leave gaps of 3 cm that show the darker board 1 cm behind.
    // The 0.1 keeps rounding from adding a plank past the end.
    for (float at = -wide / 2; at < wide / 2 - 0.1f; at += 0.5f) {
      // Steps of 0.5 become steps of 1, so every second plank gets the other tint. The 40 keeps
      // the value positive for fmod at these widths.
      const Color plank = Mix(Hex(0xB98460), kWood, std::fmod(at * 2 + 40, 2) < 1 ? 0.3f : 0.1f);
      bright.Face(walls[i].At(at, 0, 0.05f), walls[i].right * 0.47f, engine::kUp * 1.1f, Dark(plank, light), 0.78f);
    }
    bright.Face(walls[i].At(-wide / 2, 1.1f, 0.12f), walls[i].right * wide, engine::kUp * 0.12f,
                Dark(Hex(0xC99468), light), 0.9f);
    // The top of the rail: its way up leads from the front edge back to the wall, so the face lies
    // flat.
    bright.Face(walls[i].At(-wide / 2, 1.22f, 0.12f), walls[i].right * wide, walls[i].Out() * -0.12f,
                Dark(Hex(0xDDAF84), light), 1);
  }
  for (const float side : {-1.0f, 1.0f}) build.Box({side * (x - 0.12f), 0, back - 0.12f}, {0.3f, size.y, 0.3f}, kWood);
}

Part Room() {
  Part part{.name = "room"};
  Walls(part, {14, 6, 0}, Hex(0xF6E3C4));
  const Wall back{{0, 0, 5}};
  // With its curtain rail the window spans -2.2 to 2.2, which leaves room for the shelves that
  // start or end 3 m from the middle.
  SeaWindow(part, back, {-1.5f, 1.9f}, {3, 2});
  Shelf(part, back, -5.8f, 2.8f, 2.5f, 2);
  Shelf(part, back, 3, 2.8f, 2.5f, 7);
  HangingLamp(part, {1.5f, 3.75f, 0.6f}, 3);
  return part;
}

/// Where the guild meets: with a fire, and a flag on each side of it.
Part Hall() {
  Part part{.name = "hall"};
  Walls(part, {20, 7, 0}, Hex(0xF3DDBB));
  Builder build(part.shape), bright(part.glow);
  const Wall back{{0, 0, 5}};
  build.Board(back, {-1.9f, 0}, {3.8f, 2.3f}, 0.7f, Mix(kStone, kSand, 0.2f));
  build.Board(back, {-2.1f, 2.3f}, {4.2f, 0.2f}, 0.9f, kWood);
  // The chimney starts on the mantelpiece and ends at 2.5 + 4.5 = 7, the height given to Walls.
  build.Board(back, {-1.1f, 2.5f}, {2.2f, 4.5f}, 0.5f, Mix(kStone, kSand, 0.3f));
  Chance chance(6);
  for (int i = 0; i < 14; ++i) {
    // Odd stones go left and even ones right, so a side gets one every 30 cm. They stand 3 cm out
    // of the hearth.
    const float x = i % 2 ? chance.Between(-1.85f, -1.35f) : chance.Between(0.95f, 1.35f);
    build.Board(back, {x, 0.1f + 0.15f * i}, {0.5f, 0.13f}, 0.73f, Mix(kStone, i % 3 ? kWall : kWood, 0.25f));
  }
  // A foot above 1 makes the back of the fireplace brighter below, as if the fire lit it.
  bright.Face(back.At(-0.9f, 0.05f, 0.71f), {1.8f, 0, 0}, {0, 1.5f, 0}, Hex(0x5E342B), 1.9f);
  for (const float x : {-0.3f, 0.3f})
    build.Rod(back.At(x - 0.5f, 0.16f, 0.85f), back.At(x + 0.4f, 0.2f, 0.78f), 0.1f, kDark, 7);
  const Color flames[] = {Hex(0xF2715B), Hex(0xF4A940), Hex(0xFFE49A)};
  for (int i = 0; i < 3; ++i) {
    for (const float x : {-0.34f, 0.05f, 0.38f}) {
      // Inner flames are smaller, brighter and 2 cm farther out, so they show before the outer
      // ones. The comparison with 0.05f is exact because x is a copy of that same constant.
      const float size = (1 - 0.27f * i) * (x == 0.05f ? 1.25f : 0.85f);
      bright.Cone(back.At(x, 0.2f, 0.78f + 0.02f * i), 0.85f * size, 0.3f * size, flames[i], 9);
    }
  }
  build.Puff(back.At(0, 3.6f, 0.56f), {0.7f, 0.7f, 0.08f}, kNight, kSea, 20);  // the guild's sign: a lantern fish
  build.Puff(back.At(0.06f, 3.6f, 0.65f), {0.34f, 0.22f, 0.05f}, Hex(0xF4A940), kLight, 14);
  // The tail starts at -0.25, inside the body that reaches to -0.28, so there is no gap between
  // them.
  build.Rod(back.At(-0.25f, 3.6f, 0.66f), back.At(-0.46f, 3.78f, 0.66f), 0.06f, kLight, 6);
  build.Rod(back.At(-0.25f, 3.6f, 0.66f), back.At(-0.46f, 3.42f, 0.66f), 0.06f, kLight, 6);
  build.Ball(back.At(0.22f, 3.66f, 0.7f), {0.035f, 0.035f, 0.02f}, kNight, 7);
  for (const float side : {-1.0f, 1.0f}) {
    const float x = side * 3.2f;
    build.Board(back, {x - 0.5f, 2.5f}, {1, 2.4f}, 0.1f, side < 0 ? kRoof : kShallows);
    build.Board(back, {x - 0.5f, 2.9f}, {1, 0.18f}, 0.12f, kWall);
    build.Rod(back.At(x - 0.65f, 4.95f, 0.12f), back.At(x + 0.65f, 4.95f, 0.12f), 0.05f, kDark, 7);
    // The corner is the left one on both sides, so half the width is taken off after mirroring the
    // middle.
    SeaWindow(part, back, {side * 6 - 1.1f, 2}, {2.2f, 1.9f});
    HangingLamp(part, {side * 5, 4.4f, 1.6f}, 3);
  }
  return part;
}

/// For under a table.
Part Rug() {
  Part part{.name = "rug"};
  Builder build(part.shape);
  const Color colors[] = {Hex(0x4F7397), Hex(0xE3D2B4), Hex(0xC9705C), Hex(0xE3D2B4), Hex(0x5E7F9F)};
  for (int i = 0; i < 5; ++i) {
    // Each disc is 0.17 smaller than the one below and 4 mm higher, which leaves a border of every
    // colour.
    const float size = 1 - 0.17f * i;
    build.Disc({0, 0.012f + 0.004f * i, 0}, {2.4f * size, 1.7f * size}, colors[i], colors[i], 36);
  }
  return part;
}

}  // namespace

std::vector<Part> MakeFurniture() { return {Table(), Bed(), Rug(), Room(), Hall()}; }

}  // namespace scenery
