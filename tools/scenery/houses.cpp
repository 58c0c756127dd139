/*
 * Builds the houses and the lighthouse of the scenes as coloured meshes. Make turns a House into a
 * Part: it lays footing, walls, posts, roof and chimney, then fixes the door and the windows to
 * Wall values, planes on which a place is given as across, up and out. Painted surfaces go to
 * part.shape and lit ones to part.glow, which main.cpp writes as separate meshes. MakeHouses
 * returns the finished parts once the office has its sign.
 */
#include <cmath>

#include "tools/scenery/parts.h"

namespace scenery {

namespace {

struct House {
  std::string name;
  Vector3 size;
  Color wall, roof, trim;  // trim: of the door and the shutters
  bool has_door = true;    // otherwise the scene has one that opens
};

/// Lit from inside, with a cross in it, shutters, and heather on the sill.
void Window(Part& part, const Wall& wall, Vector2 corner, Vector2 size, Color trim, bool has_flowers) {
  Builder build(part.shape);
  const float middle = corner.x + size.x / 2;
  // The last length is how far a piece stands out from the wall. Each layer needs its own, here
  // frame 0.05, pane 0.06 and cross 0.09, or it would vanish behind the one below or flicker with
  // it.
  build.Board(wall, corner - Vector2(0.09f), size + Vector2(0.18f), 0.05f, kWall);
  Builder(part.glow).Face(wall.At(corner.x, corner.y, 0.06f), wall.right * size.x, engine::kUp * size.y, Hex(0xFFE3A0),
                          0.86f);
  build.Board(wall, {middle - 0.03f, corner.y}, {0.06f, size.y}, 0.09f, kWall);
  build.Board(wall, {corner.x, corner.y + size.y * 0.55f}, {size.x, 0.06f}, 0.09f, kWall);
  for (const float side : {-1.0f, 1.0f}) {
    // The edge is the side of the shutter next to the window, but a board starts at its left. With
    // a size.x of 0.84 the right shutter starts at middle + 0.54; the left one has its edge at
    // middle - 0.54 and so must start its width, 0.35, further left.
    const float width = size.x * 0.42f, edge = middle + side * (size.x / 2 + 0.12f);
    const float left = side > 0 ? edge : edge - width;
    build.Board(wall, {left, corner.y - 0.06f}, {width, size.y + 0.12f}, 0.07f, trim);
    // At a height of 1 the three slats start at 0.04, 0.37 and 0.70, and the last ends at 0.95,
    // inside the shutter.
    for (int i = 0; i < 3; ++i)
      build.Board(wall, {left + 0.06f, corner.y + 0.04f + size.y * 0.33f * i}, {width - 0.12f, size.y * 0.25f}, 0.09f,
                  Mix(trim, kWall, 0.16f), 0.85f);
  }
  if (!has_flowers) return;
  build.Board(wall, {corner.x - 0.08f, corner.y - 0.3f}, {size.x + 0.16f, 0.22f}, 0.26f, kWood);
  for (int i = 0; i < 5; ++i) {
    const float at = corner.x + size.x * (0.08f + 0.21f * i);
    build.Puff(wall.At(at, corner.y - 0.05f, 0.15f), {0.13f, 0.12f, 0.11f}, kLeaves, Mix(kLeaves, kGrass, 0.7f), 7);
    build.Puff(wall.At(at + 0.03f, corner.y + 0.04f, 0.18f), {0.08f, 0.07f, 0.07f}, i % 2 ? kRoof : kHeather,
               i % 2 ? Hex(0xFFB09A) : Hex(0xC3A6DC), 7);
  }
}

// Places count from the middle of the wall's foot, so x runs to both sides of 0. The leaf starts
// at 0.3 because the stone step below is that high; change both together.
void Door(Part& part, const Wall& wall, Color color) {
  Builder build(part.shape);
  build.Board(wall, {-0.66f, 0.3f}, {1.32f, 2.2f}, 0.05f, kWall);
  build.Board(wall, {-0.52f, 0.3f}, {1.04f, 2.06f}, 0.09f, color, 0.8f);
  for (const float x : {-0.4f, 0.06f})
    build.Board(wall, {x, 0.48f}, {0.34f, 0.8f}, 0.12f, Mix(color, kWall, 0.12f), 0.85f);
  Builder(part.glow).Face(wall.At(-0.34f, 1.48f, 0.11f), wall.right * 0.68f, engine::kUp * 0.6f, Hex(0xFFE3A0), 0.86f);
  build.Board(wall, {-0.03f, 1.48f}, {0.06f, 0.6f}, 0.13f, color);
  build.Ball(wall.At(0.38f, 1.34f, 0.15f), {0.06f, 0.06f, 0.06f}, kLight, 7);
  build.Board(wall, {-0.95f, 2.62f}, {1.9f, 0.1f}, 0.75f, kWood);  // a small roof over it
  build.Board(wall, {-0.9f, 0}, {1.8f, 0.3f}, 0.85f, kStone);
  // The struts rise to 2.62, the underside of the small roof, and end 0.6 out, short of its depth
  // of 0.75.
  for (const float x : {-0.82f, 0.82f}) build.Rod(wall.At(x, 2.1f, 0.03f), wall.At(x, 2.62f, 0.6f), 0.04f, kWood, 5);
  build.Rod(wall.At(1.05f, 2.1f), wall.At(1.05f, 2.1f, 0.22f), 0.03f, kNight, 5);
  Builder(part.glow).Puff(wall.At(1.05f, 1.98f, 0.24f), {0.11f, 0.15f, 0.11f}, Hex(0xFFD98A), Hex(0xFFF3CF), 8);
}

/// For a door that opens: one sees that it is warm inside.
void Doorway(Part& part, const Wall& wall) {
  Builder build(part.shape);
  build.Board(wall, {-0.72f, 0.1f}, {1.44f, 2.26f}, 0.03f, kWall);
  Builder(part.glow).Wash(wall.At(-0.56f, 0.1f, 0.035f), wall.right * 1.12f, engine::kUp * 2.1f, Hex(0x8A5A3C),
                          Hex(0xF3B565));
  // The top of this step is at -0.08 + 0.18 = 0.1, where the opening starts. It is lower than the
  // step of a closed door.
  build.Board(wall, {-0.9f, -0.08f}, {1.8f, 0.18f}, 0.8f, kStone);
  build.Board(wall, {-0.95f, 2.48f}, {1.9f, 0.1f}, 0.75f, kWood);
}

void Chimney(Builder& build, Vector3 foot, float height) {
  build.Box(foot, {0.6f, height, 0.6f}, kStone);
  build.Box(foot + Vector3(0, height, 0), {0.76f, 0.16f, 0.76f}, Dark(kStone, 0.85f));
  build.Pole(foot + Vector3(0, height + 0.16f, 0), 0.3f, 0.17f, kRoof, 8);
}

/// It stands around the origin and looks to -z, where the camera is.
Part Make(const House& house) {
  const Vector3 size = house.size;
  Part part{.name = house.name, .size = size};
  Builder build(part.shape);
  build.Box({0, 0, 0}, {size.x + 0.2f, 0.35f, size.z + 0.2f}, kStone);
  build.Box({0, 0.35f, 0}, {size.x, size.y - 0.35f, size.z}, house.wall);
  const Color post = Mix(house.wall, kWood, 0.75f);
  // A post is 0.22 thick and its middle is 0.05 inside the corner, so it stands out by 0.06. At a
  // width of 5.6 it reaches 2.86 where the wall ends at 2.8.
  for (const float x : {-0.5f, 0.5f}) {
    for (const float z : {-0.5f, 0.5f})
      build.Box({x * (size.x - 0.1f), 0.35f, z * (size.z - 0.1f)}, {0.22f, size.y - 0.35f, 0.22f}, post);
  }
  build.Box({0, size.y - 0.2f, 0}, {size.x + 0.08f, 0.2f, size.z + 0.08f}, post);
  build.Roof({0, size.y - 0.1f, 0}, {size.x + 1, size.y * 0.68f, size.z + 1.1f}, house.roof, house.wall);
  // The foot is sunk into the roof so that no gap shows on the slope. At a height of 3 the roof
  // goes from 2.9 to 4.94 and the chimney from 3.75 to 5.25, before its cap.
  Chimney(build, {size.x * 0.28f, size.y * 1.25f, size.z * 0.12f}, size.y * 0.5f);

  const Wall front{{0, 0, -size.z / 2}};
  if (house.has_door)
    Door(part, front, house.trim);
  else
    Doorway(part, front);
  for (const float side : {-1.0f, 1.0f}) {
    // The middle of the window is at 0.32 of the width, and its outer shutter ends 0.89 beyond. At
    // a width of 5 that is 2.493, just inside the corner at 2.5; on a narrower house the shutters
    // would hang over the edge.
    Window(part, front, {side * size.x * 0.32f - 0.42f, 1.35f}, {0.84f, 1}, house.trim, true);
    // The direction turns with the side, so that both walls look outwards. From -0.45, a width of
    // 0.9 puts the window in the middle.
    Window(part, {{side * size.x / 2, 0, 0}, {0, 0, side}}, {-0.45f, 1.35f}, {0.9f, 1}, house.trim, false);
  }
  return part;
}

/// The board above the door that tells what happens in there: an anchor.
void AddAnchor(Part& part, float front) {
  // The front must be the z of the front wall, minus half the depth of the house, or the board
  // floats or sinks in.
  Builder build(part.shape);
  const Wall wall{{0, 0, front}};
  build.Board(wall, {-1.5f, 2.86f}, {3, 0.84f}, 0.12f, kNight);
  build.Board(wall, {-1.42f, 2.94f}, {2.84f, 0.68f}, 0.14f, Mix(kNight, kSea, 0.4f));
  const auto at = [&](float x, float y) { return wall.At(x, y + 3.27f, 0.18f); };
  build.Rod(at(0, -0.22f), at(0, 0.2f), 0.035f, kLight);
  build.Rod(at(-0.13f, 0.1f), at(0.13f, 0.1f), 0.03f, kLight);
  for (const float side : {-1.0f, 1.0f}) {
    build.Rod(at(0, -0.22f), at(side * 0.18f, -0.14f), 0.035f, kLight);
    build.Rod(at(side * 0.18f, -0.14f), at(side * 0.22f, 0.02f), 0.03f, kLight);
    for (int i = 0; i < 3; ++i) build.Ball(at(side * (0.55f + 0.28f * i), 0), {0.05f, 0.05f, 0.03f}, kWall, 7);
  }
}

Part Lighthouse() {
  Part part{.name = "lighthouse", .size = {3.6f, 14, 3.6f}};
  Builder build(part.shape);
  constexpr int kStripes = 5, kSides = 20;
  // Neighbouring stripes ask for the same height, 2.6 for the first two, and so get the same
  // radius and meet without a step.
  const auto radius = [](float height) { return 1.75f - height * 0.055f; };
  build.Pole({0, 0, 0}, 0.5f, 2.1f, kStone, kSides);
  for (int i = 0; i < kStripes; ++i) {
    // Five stripes of 2.1 on a base of 0.5 end at 11, where the gallery starts. Another number or
    // height of stripes has to move everything above.
    const float from = 0.5f + 2.1f * i, to = from + 2.1f;
    const Color color = i % 2 ? kRoof : kWall;
    part.shape.AddTube({{{0, from, 0}, {radius(from), radius(from)}, Dark(color, 0.95f), {}},
                        {{0, to, 0}, {radius(to), radius(to)}, color, {}}},
                       kSides);
  }
  build.Pole({0, 11, 0}, 0.25f, 1.7f, kNight, kSides);
  for (int i = 0; i < 12; ++i) {
    // 0.5236 is a twelfth of a turn in radians, so the last rail ends at the first post.
    const float angle = 0.5236f * i, next = angle + 0.5236f;
    const auto post = [](float turn, float height) {
      return Vector3(std::sin(turn) * 1.6f, 11.25f + height, std::cos(turn) * 1.6f);
    };
    build.Rod(post(angle, 0), post(angle, 0.7f), 0.035f, kNight, 5);
    build.Rod(post(angle, 0.68f), post(next, 0.68f), 0.03f, kNight, 5);
  }
  build.Pole({0, 11.25f, 0}, 0.35f, 0.95f, kWall, kSides);
  part.shape.AddTube(
      {{{0, 11.6f, 0}, {0.85f, 0.85f}, Hex(0x9FB8C8), {}}, {{0, 12.8f, 0}, {0.85f, 0.85f}, Hex(0xC9DCE4), {}}}, 12);
  for (int i = 0; i < 6; ++i) {
    const Vector3 side(std::sin(1.047f * i) * 0.87f, 0, std::cos(1.047f * i) * 0.87f);
    build.Rod(Vector3(0, 11.6f, 0) + side, Vector3(0, 12.8f, 0) + side, 0.05f, kNight, 5);
  }
  build.Cone({0, 12.8f, 0}, 1.3f, 1.25f, kRoof, kSides);
  build.Ball({0, 14.15f, 0}, {0.14f, 0.14f, 0.14f}, kNight, 8);
  for (const float height : {3.4f, 7.4f}) {
    // The tower narrows upwards, so each window gets a plane at the radius of its own height,
    // 1.563 at 3.4, and a little out.
    const Wall wall{{0, 0, -radius(height) - 0.02f}};
    build.Board(wall, {-0.36f, height - 0.1f}, {0.72f, 1.1f}, 0.05f, kNight);
    Builder(part.glow).Face(wall.At(-0.26f, height, 0.07f), {0.52f, 0, 0}, {0, 0.9f, 0}, Hex(0xFFE3A0), 0.86f);
  }
  const Wall foot{{0, 0, -1.72f}};
  build.Board(foot, {-0.7f, 0.3f}, {1.4f, 2.3f}, 0.1f, kWall);
  build.Board(foot, {-0.55f, 0.3f}, {1.1f, 2.1f}, 0.14f, kShallows);
  return part;
}

}  // namespace

std::vector<Part> MakeHouses() {
  std::vector<Part> parts{
      Make({"house", {5.6f, 3, 4.6f}, kWall, kRoof, kSea}),
      Make({"office", {8, 3.8f, 5}, Hex(0xFBE6BF), Hex(0x4A5C94), kShallows}),
      Make({"home", {5, 2.9f, 4.4f}, Hex(0xE8F0E4), kHeather, kRoof, false}),
      Make({"barn", {6.4f, 3.2f, 5.4f}, Hex(0xE3A878), Hex(0x8A5446), kNight}),
      Lighthouse(),
  };
  // By index: the office has to stay second in the list above, and -2.5 is half of its depth of 5.
  AddAnchor(parts[1], -2.5f);
  return parts;
}

}  // namespace scenery
