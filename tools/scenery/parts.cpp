/*
 * Models the things and grounds of the scenes from coloured sheets and tubes. A Builder adds plain
 * shapes to the Sculpture of a Part, and one function for each thing puts these together, going to
 * AddTube or AddSheet directly where no plain shape fits. Colours are set at the points and get
 * darker towards the foot, which gives the shapes some shading of their own. MakeParts collects
 * the things; MakeGrounds makes grids whose height and colour come from a function of the place.
 */
#include "tools/scenery/parts.h"

#include <cmath>

namespace scenery {

// A part of 0 gives a and 1 gives b.
Color Mix(Color a, Color b, float part) { return engine::Lerp(a, b, part); }

// Scales the three colours and sets the alpha to 1, whatever it was before.
static Color Dark(Color color, float part) { return {color.r * part, color.g * part, color.b * part, 1}; }

// ---- Plain shapes.

void Builder::Face(Vector3 corner, Vector3 right, Vector3 up, Color color, float foot) {
  // The foot is a factor for the lower edge, and 1 leaves the face even. The face looks along the
  // cross product of up and right: with right to +x and up to +y that is -z. Callers choose the
  // directions so that this points outwards.
  const Color low = Dark(color, foot);
  shape_.AddSheet({{{corner, low}, {corner + right, low}}, {{corner + up, color}, {corner + up + right, color}}}, {});
}

// The foot is the middle of the underside: a box of 2 by 1 by 2 at the origin has its corner at
// -1, 0, -1. There is no face below, so a box that can be seen from underneath is open there.
void Builder::Box(Vector3 foot, Vector3 size, Color color) {
  const Vector3 x(size.x, 0, 0), y(0, size.y, 0), z(0, 0, size.z), corner = foot - (x + z) / 2.0f;
  Face(corner, x, y, color);
  Face(corner + x + z, -x, y, color);
  Face(corner + x, z, y, Dark(color, 0.96f));
  Face(corner + z, -z, y, Dark(color, 0.96f));
  Face(corner + y, x, z, color, 1);
}

void Builder::Roof(Vector3 foot, Vector3 size, Color color) {
  // The slope leads from the eaves to the ridge, half the depth inwards. The other side starts at
  // the opposite corner, with x and the z of the slope turned round, so that it looks outwards
  // too.
  const Vector3 x(size.x, 0, 0), slope(0, size.y, size.z / 2), left = foot - Vector3(size.x / 2, 0, size.z / 2);
  const Vector3 eaves(0, 0.16f, 0), back = left + Vector3(0, 0, size.z);
  Face(left, x, eaves, Dark(color, 0.8f), 1);
  Face(back + x, -x, eaves, Dark(color, 0.8f), 1);
  Face(left + eaves, x, slope, color, 0.86f);
  Face(back + x + eaves, -x, slope * Vector3(1, 1, -1), color, 0.86f);
  for (const float side : {-1.0f, 1.0f}) {  // the ends below the ridge
    // The ends stand a little inside the roof: at a width of 6.4 they are at 2.94 and the roof
    // ends at 3.2. The side also turns z, which swaps the order of the points and makes each end
    // look away from the house.
    const Vector3 near = foot + Vector3(side * size.x * 0.46f, 0.1f, side * size.z * 0.42f), far = near - Vector3(0, 0, side * size.z * 0.84f);
    const Vector3 top = foot + Vector3(side * size.x * 0.46f, size.y * 0.92f, 0);
    const Vector3 first = side > 0 ? far : far, second = near;
    // The top is given twice, as both rows need two points; the sheet becomes a triangle.
    shape_.AddSheet({{{first, kWall}, {second, kWall}}, {{top, kWall}, {top, kWall}}}, {});
  }
}

// The second tube is the lid: it shrinks to a radius of 0 within a millimetre. The underside stays
// open, so a pole should stand on something or in it.
void Builder::Pole(Vector3 foot, float height, float radius, Color color, int sides) {
  const Vector3 top = foot + Vector3(0, height, 0);
  shape_.AddTube({{foot, {radius, radius}, Dark(color, 0.85f), {}}, {top, {radius, radius}, color, {}}}, sides);
  shape_.AddTube({{top, {radius, radius}, color, {}}, {top + Vector3(0, 0.001f, 0), {0, 0}, color, {}}}, sides);
}

void Builder::Cone(Vector3 foot, float height, float radius, Color color, int sides) {
  // The underside comes first, from the middle out to the rim, and is darker than the side. Unlike
  // a pole, a cone may therefore be seen from below, as in the pine.
  shape_.AddTube({{foot, {0, 0}, Dark(color, 0.7f), {}}, {foot, {radius, radius}, Dark(color, 0.85f), {}}}, sides);
  shape_.AddTube({{foot, {radius, radius}, Dark(color, 0.85f), {}}, {foot + Vector3(0, height, 0), {0, 0}, color, {}}},
                 sides);
}

// ---- Houses.

static void Window(Builder& build, Vector3 corner, Vector3 right, float width, float height, Color glass) {
  // The direction to the right must have a length of 1, since the width multiplies it. The way out
  // is the one in which Face looks, 4 cm long: the frame takes half of it and the glass all, so
  // the glass lies in front.
  const Vector3 up(0, height, 0), out = glm::normalize(glm::cross(engine::kUp, right)) * 0.04f;
  // The frame is 0.09 wider on each side, but above and below it grows by 8% of the height, which
  // is 0.15 for a window of 1.9.
  build.Face(corner - right * 0.09f - up * 0.08f + out * 0.5f, right * (width + 0.18f), up * 1.16f, kWood, 1);
  build.Face(corner + out, right * width, up, glass, 0.92f);
}

/// It stands around the origin and looks to -z, where the camera is.
static Part House(const std::string& name, Vector3 size, Color wall, Color roof, bool has_door = true) {
  Part part{.name = name, .size = {size.x, size.y, size.z}};
  Builder build(part.shape);
  build.Box({0, 0, 0}, {size.x + 0.2f, 0.35f, size.z + 0.2f}, kStone);
  build.Box({0, 0.35f, 0}, {size.x, size.y - 0.35f, size.z}, wall);
  // The roof overhangs the walls by 0.4 at the ends and by 0.5 in front and behind.
  build.Roof({0, size.y, 0}, {size.x + 0.8f, size.y * 0.62f, size.z + 1}, roof);
  // It starts inside the roof, which hides its open underside. At a height of 3 it goes from 3.6
  // to 5.1, just above the ridge at 3 + 0.16 + 1.86 = 5.02.
  build.Box({size.x * 0.3f, size.y * 1.2f, size.z * 0.15f}, {0.55f, size.y * 0.5f, 0.55f}, kStone);
  const float front = -size.z / 2;
  if (has_door) {
    // Frame, leaf and knob stand 0.04, 0.07 and 0.1 before the wall, each in front of the last.
    // The frame and the leaf start at 0.3, the height of the step.
    build.Face({-0.62f, 0.3f, front - 0.04f}, {1.24f, 0, 0}, {0, 2.14f, 0}, kDark, 1);
    build.Face({-0.5f, 0.3f, front - 0.07f}, {1, 0, 0}, {0, 2, 0}, kShallows, 0.85f);
    build.Ball({0.34f, 1.25f, front - 0.1f}, {0.06f, 0.06f, 0.06f}, kLight, 5);
    build.Box({0, 0, front - 0.5f}, {1.8f, 0.3f, 0.9f}, kStone);
  }
  for (const float side : {-1.0f, 1.0f}) {
    Window(build, {side * size.x * 0.32f - 0.45f, 1.25f, front}, {1, 0, 0}, 0.9f, 1, kLight);
    const Vector3 along(0, 0, side);
    // The window runs from -0.5 to 0.5 along the wall in either case. Start and direction both
    // turn with the side, which keeps the glass outside.
    Window(build, {side * size.x / 2, 1.25f, -side * 0.5f}, along, 1, 1, kLight);
  }
  return part;
}

static Part Lighthouse() {
  Part part{.name = "lighthouse", .size = {3.6f, 14, 3.6f}};
  Builder build(part.shape);
  constexpr int kStripes = 5;
  // Stripes that meet ask for the same height and get the same radius. Five of 2.2 end at 11, with
  // a radius of 1.14, and the gallery, the light and the roof are stacked from there: 11, 11.3 and
  // 12.8.
  const auto radius = [](float height) { return 1.8f - height * 0.06f; };
  for (int i = 0; i < kStripes; ++i) {
    const float from = 2.2f * i, to = from + 2.2f;
    const Color color = i % 2 ? kRoof : kWall;
    part.shape.AddTube({{{0, from, 0}, {radius(from), radius(from)}, Dark(color, 0.93f), {}},
                        {{0, to, 0}, {radius(to), radius(to)}, color, {}}},
                       12);
  }
  build.Pole({0, 11, 0}, 0.3f, 1.6f, kDark, 12);
  build.Pole({0, 11.3f, 0}, 1.5f, 0.8f, kLight, 8);
  build.Cone({0, 12.8f, 0}, 1.4f, 1.2f, kRoof, 12);
  build.Ball({0, 14.2f, 0}, {0.14f, 0.14f, 0.14f}, kDark, 6);
  return part;
}

// ---- What grows.

static Part Tree() {
  // The size fits the trunk and leaves out the crown, which is far wider.
  Part part{.name = "tree", .size = {0.7f, 3, 0.7f}};
  Builder build(part.shape);
  // The middles of the rings are shifted by 5 cm so that the trunk isn't quite straight. Its open
  // top at 2 is hidden in the lowest ball of leaves.
  part.shape.AddTube({{{0, 0, 0}, {0.26f, 0.26f}, Dark(kWood, 0.7f), {}},
                      {{0.05f, 1, 0}, {0.17f, 0.17f}, kWood, {}},
                      {{0, 2, 0.05f}, {0.13f, 0.13f}, kWood, {}}},
                     7);
  build.Ball({0, 2.7f, 0}, {1.25f, 1.05f, 1.2f}, kLeaves, 10);
  build.Ball({0.65f, 3.25f, 0.2f}, {0.85f, 0.75f, 0.8f}, Mix(kLeaves, kLight, 0.14f), 9);
  build.Ball({-0.6f, 3.35f, -0.1f}, {0.8f, 0.7f, 0.8f}, Mix(kLeaves, kLight, 0.2f), 9);
  return part;
}

static Part Pine() {
  Part part{.name = "pine", .size = {0.6f, 3, 0.6f}};
  Builder build(part.shape);
  build.Pole({0, 0, 0}, 1, 0.17f, kWood);
  const Color green = Mix(kLeaves, kNight, 0.25f);
  for (int i = 0; i < 3; ++i) {
    const float at = static_cast<float>(i);
    // Each cone starts below the tip of the one before. The first goes from 0.8 to 2.7, the second
    // from 1.75 to 3.4 and the third from 2.7 to 4.1, each smaller and closer to the colour of
    // leaves.
    build.Cone({0, 0.8f + at * 0.95f, 0}, 1.9f - at * 0.25f, 1.25f - at * 0.28f, Mix(green, kLeaves, at * 0.25f), 9);
  }
  return part;
}

static Part Heather() {
  Part part{.name = "heather"};
  Builder build(part.shape);
  build.Ball({0, 0.1f, 0}, {0.55f, 0.34f, 0.5f}, kLeaves, 8);
  build.Ball({0.24f, 0.3f, 0.1f}, {0.24f, 0.22f, 0.24f}, kHeather, 7);
  build.Ball({-0.2f, 0.3f, -0.12f}, {0.28f, 0.2f, 0.26f}, Mix(kHeather, kWall, 0.2f), 7);
  return part;
}

static Part Rock() {
  Part part{.name = "rock", .size = {1.5f, 1.1f, 1.3f}};
  Builder build(part.shape);
  build.Ball({0, 0.25f, 0}, {0.95f, 0.85f, 0.8f}, kStone, 7);
  build.Ball({0.65f, 0.1f, -0.35f}, {0.5f, 0.42f, 0.5f}, Dark(kStone, 0.9f), 6);
  return part;
}

// ---- What stands about.

static Part Lamp() {
  Part part{.name = "lamp", .size = {0.3f, 3, 0.3f}};
  Builder build(part.shape);
  build.Pole({0, 0, 0}, 0.25f, 0.2f, kNight);
  build.Pole({0, 0.25f, 0}, 2.5f, 0.06f, kNight);
  build.Ball({0, 3, 0}, {0.26f, 0.3f, 0.26f}, Hex(0xFFF0C4), 9);
  build.Cone({0, 3.2f, 0}, 0.26f, 0.32f, kNight, 8);
  return part;
}

static Part Barrel() {
  Part part{.name = "barrel", .size = {0.8f, 1, 0.8f}};
  const auto ring = [](float y, float radius, Color color) { return figures::Ring{{0, y, 0}, {radius, radius}, color, {}}; };
  // Two rings at the same height give a sharp edge between wood and hoop. With one ring the
  // colours would run into each other along the staves. The radius grows from 0.33 to 0.42 and
  // back, for the belly.
  part.shape.AddTube({ring(0, 0.33f, kDark), ring(0.22f, 0.4f, kWood), ring(0.22f, 0.41f, kNight), ring(0.3f, 0.42f, kNight),
                      ring(0.3f, 0.41f, kWood), ring(0.7f, 0.41f, kWood), ring(0.7f, 0.42f, kNight),
                      ring(0.78f, 0.41f, kNight), ring(0.78f, 0.4f, kWood), ring(1, 0.33f, kWood)},
                     10);
  // The tube above is open at the end, so this one closes it as a lid.
  part.shape.AddTube({ring(1, 0.33f, Mix(kWood, kSand, 0.3f)), ring(1.001f, 0, Mix(kWood, kSand, 0.3f))}, 10);
  return part;
}

static Part Crate() {
  Part part{.name = "crate", .size = {1, 1, 1}};
  Builder build(part.shape);
  build.Box({0, 0, 0}, {0.94f, 0.94f, 0.94f}, Mix(kWood, kSand, 0.35f));
  // The posts reach 0.43 + 0.07 = 0.5, so the crate fills its size of 1 exactly and stacks without
  // gaps.
  for (const float x : {-0.43f, 0.43f}) {
    for (const float z : {-0.43f, 0.43f}) build.Box({x, 0, z}, {0.14f, 1, 0.14f}, kWood);
    build.Box({x, 0.86f, 0}, {0.12f, 0.13f, 0.8f}, kWood);
    // Here x serves as z: the two rounds of the loop give the rails at the front and the back as
    // well as those at the sides.
    build.Box({0, 0.86f, x}, {0.8f, 0.13f, 0.12f}, kWood);
  }
  return part;
}

static Part Bench() {
  Part part{.name = "bench", .size = {2, 0.6f, 0.6f}};
  Builder build(part.shape);
  build.Box({0, 0.42f, 0}, {2, 0.1f, 0.5f}, kWood);
  // The back is at +z, so who sits here looks to -z. The legs below end at 0.44, inside the seat
  // that starts at 0.42.
  build.Box({0, 0.7f, 0.28f}, {2, 0.3f, 0.08f}, kWood);
  for (const float x : {-0.8f, 0.8f}) build.Box({x, 0, 0}, {0.14f, 0.44f, 0.44f}, kNight);
  return part;
}

static Part Table() {
  Part part{.name = "table", .size = {2.4f, 0.9f, 1.4f}};
  Builder build(part.shape);
  build.Pole({0, 0.78f, 0}, 0.1f, 1.2f, Mix(kWood, kSand, 0.25f), 14);
  build.Pole({0, 0, 0}, 0.8f, 0.16f, kDark);
  build.Ball({0, 1.06f, 0}, {0.24f, 0.2f, 0.24f}, kShallows, 9);  // the tea
  build.Ball({0, 1.28f, 0}, {0.05f, 0.05f, 0.05f}, kWall, 5);
  for (int i = 0; i < 4; ++i) {
    // About a quarter turn for each cup, with 0.6 added to turn them off the axes. They stand at
    // 0.88, the top of the table.
    const float angle = 1.57f * i + 0.6f;
    build.Pole({std::sin(angle) * 0.75f, 0.88f, std::cos(angle) * 0.75f}, 0.14f, 0.09f, kWall, 8);
  }
  return part;
}

static Part Bed() {
  Part part{.name = "bed", .size = {1.6f, 0.8f, 2.6f}};
  Builder build(part.shape);
  build.Box({0, 0, 0}, {1.6f, 0.45f, 2.5f}, kWood);
  build.Box({0, 0.45f, 0}, {1.5f, 0.22f, 2.4f}, kWall);
  // The cover is wider than the mattress and overlaps it in height, so it wraps the sides. It ends
  // at z = 0.4 and leaves the pillow free, towards the board at the head.
  build.Box({0, 0.5f, -0.4f}, {1.58f, 0.24f, 1.6f}, kRoof);
  build.Ball({0, 0.76f, 0.85f}, {0.55f, 0.16f, 0.3f}, kWall, 9);
  build.Box({0, 0, 1.28f}, {1.7f, 1.3f, 0.14f}, kWood);
  return part;
}

static Part Lantern() {
  Part part{.name = "lantern", .shines = true};
  Builder build(part.shape);
  build.Ball({0, 0.28f, 0}, {0.22f, 0.26f, 0.22f}, Hex(0xFFE6A0), 10);
  build.Ball({0.1f, 0.3f, -0.17f}, {0.05f, 0.06f, 0.05f}, kNight, 6);
  build.Cone({0, 0.5f, 0}, 0.14f, 0.17f, kLight, 8);
  build.Cone({-0.24f, 0.28f, 0}, 0.1f, 0.1f, kRoof, 5);
  return part;
}

static Part Shell() {
  Part part{.name = "shell", .size = {0.9f, 0.5f, 0.9f}};
  Builder build(part.shape);
  for (int i = -2; i <= 2; ++i) {
    const float side = static_cast<float>(i);
    // The ribs get lower and move back with the square of their distance from the middle: heights
    // of 0.12, 0.18, 0.2, 0.18, 0.12. The remainder of -1 is -1, which counts as true, so the
    // colours are the same on both sides.
    build.Ball({side * 0.12f, 0.18f, 0.02f * side * side}, {0.09f, 0.2f - 0.02f * side * side, 0.12f}, Mix(kRoof, kWall, i % 2 ? 0.7f : 0.4f), 7);
  }
  return part;
}

static Part Bottle() {
  Part part{.name = "bottle", .size = {0.9f, 0.6f, 0.9f}};
  // The rings follow x, so the bottle lies on its side. Its middle is at 0.17 and its radius 0.16,
  // which leaves it a centimetre above the ground.
  const auto ring = [](float x, float radius, Color color) { return figures::Ring{{x, 0.17f, 0}, {radius, radius}, color, {}}; };
  const Color glass = Mix(kLeaves, kShallows, 0.5f);
  // Rings with a radius of 0 at the same x as their neighbours close the two ends.
  part.shape.AddTube({ring(-0.4f, 0, glass), ring(-0.4f, 0.16f, glass), ring(0.1f, 0.16f, Mix(glass, kWall, 0.3f)),
                      ring(0.26f, 0.06f, glass), ring(0.42f, 0.06f, glass), ring(0.42f, 0.07f, kWood), ring(0.5f, 0.06f, kWood),
                      ring(0.5f, 0, kWood)},
                     9);
  return part;
}

/// What one sees of the light: two arms that reach over the water.
static Part Beam() {
  Part part{.name = "beam", .shines = true};
  Builder build(part.shape);
  build.Ball({0, 0, 0}, {1.5f, 1.5f, 1.5f}, Hex(0xFFF6D0), 14);
  for (const float side : {-1.0f, 1.0f}) {
    const Vector3 far(side * 40, 3, -6);
    const Color bright = Hex(0xFFE9B0), dim = Hex(0xFADCA8);
    // An arm widens from 0.5 to 3.4 and has no lids; its inner end is hidden in the ball of light.
    part.shape.AddTube({{{0, 0, 0}, {0.5f, 0.5f}, bright, {}}, {far, {3.4f, 3.4f}, dim, {}}}, 10);
  }
  return part;
}

// ---- Of the sea.

static Part Boat() {
  Part part{.name = "boat", .size = {1.8f, 1, 4}};
  Builder build(part.shape);
  // A cut across the hull, with half its width and half its height. The widest is 0.58 deep around
  // 0.42, so the hull reaches down to -0.16 and up to 1, the top of the deck.
  const auto cut = [](float z, float wide, float deep, Color color) {
    return figures::Ring{{0, 0.42f, z}, {wide, deep}, color, {}};
  };
  const Color hull = kRoof;
  part.shape.AddTube({cut(-2, 0, 0, hull), cut(-1.9f, 0.4f, 0.36f, hull), cut(-1, 0.8f, 0.55f, hull),
                      cut(0.4f, 0.85f, 0.58f, hull), cut(1.5f, 0.5f, 0.5f, hull), cut(2.2f, 0, 0.1f, hull)},
                     12);
  build.Box({0, 0.86f, -0.1f}, {1.35f, 0.14f, 2.6f}, Mix(kWood, kSand, 0.3f));
  build.Pole({0, 0.9f, 0.5f}, 3.6f, 0.07f, kWood);
  // The sail is two sheets 0.1 apart. Their points run along z in opposite order, so that together
  // they look to both sides.
  part.shape.AddSheet({{{{0.05f, 1.5f, 0.35f}, kWall}, {{0.05f, 1.5f, -1.7f}, kWall}},
                       {{{0.05f, 4.2f, 0.35f}, kWall}, {{0.05f, 4.2f, 0.3f}, kWall}}},
                      {});
  part.shape.AddSheet({{{{-0.05f, 1.5f, -1.7f}, kWall}, {{-0.05f, 1.5f, 0.35f}, kWall}},
                       {{{-0.05f, 4.2f, 0.3f}, kWall}, {{-0.05f, 4.2f, 0.35f}, kWall}}},
                      {});
  return part;
}

static Part Pier() {
  Part part{.name = "pier"};
  Builder build(part.shape);
  // Six planks every 0.5 make 3 metres, with gaps of 4 cm. Copies set 3 metres apart go on with
  // the same gaps and the same change of colours. The tops are at 0, the level to walk on.
  for (int i = 0; i < 6; ++i) {
    const Color plank = Mix(kWood, kSand, i % 2 ? 0.32f : 0.22f);
    build.Box({0, -0.14f, -1.25f + 0.5f * i}, {2.4f, 0.14f, 0.46f}, plank);
  }
  for (const float x : {-1.1f, 1.1f}) build.Pole({x, -1.2f, 1.1f}, 1.65f, 0.13f, kDark);
  return part;
}

/// It turns about its left edge.
static Part Door() {
  Part part{.name = "door"};
  Builder build(part.shape);
  // The box is moved by half its width and so goes from x = 0 to 1.1: the origin is the hinge, and
  // the knob is near the other edge.
  build.Box({0.55f, 0, 0}, {1.1f, 2.1f, 0.1f}, kShallows);
  build.Ball({0.95f, 1, -0.08f}, {0.06f, 0.06f, 0.06f}, kLight, 5);
  return part;
}

/// Three walls, seen from inside, with a window.
static Part Room() {
  Part part{.name = "room"};
  Builder build(part.shape);
  const Color wall = Hex(0xF2DFC2), side = Hex(0xE2C8A4);
  // The three walls look inwards, and the side towards -z stays open. The back wall is wider than
  // the room, 9 to each side instead of 8, so no gap shows at the corners.
  build.Face({-9, 0, 5}, {18, 0, 0}, {0, 5, 0}, wall);
  build.Face({-8, 0, -7}, {0, 0, 12}, {0, 5, 0}, side);
  build.Face({8, 0, 5}, {0, 0, -12}, {0, 5, 0}, side);
  build.Box({0, 0, 4.95f}, {16, 1, 0.12f}, kWood);
  Window(build, {-1.6f, 2, 4.95f}, {1, 0, 0}, 3.2f, 1.9f, Hex(0x6D86B4));
  build.Box({0, 2, 4.86f}, {0.12f, 1.9f, 0.1f}, kWood);
  for (const float x : {-6.0f, 6.0f}) {
    build.Box({x, 1.7f, 4.7f}, {2.6f, 0.12f, 0.5f}, kWood);
    // The jars stand at 1.82, the top of the shelf: 1.7 + 0.12.
    for (int i = 0; i < 3; ++i) build.Pole({x - 0.8f + 0.8f * i, 1.82f, 4.7f}, 0.3f + 0.12f * (i % 2), 0.14f, i % 2 ? kRoof : kShallows, 8);
  }
  return part;
}

/// A wall of evening sky far away, with the sun and the hills of the other shore.
static Part Horizon() {
  Part part{.name = "horizon", .shines = true};
  constexpr Color kSky[] = {Hex(0xFFE3B8), Hex(0xFAD3A4), Hex(0xD9D3C4), Hex(0xA9CBD8), Hex(0x7FB0CE)};
  constexpr float kHeights[] = {-4, 8, 24, 48, 100};
  std::vector<std::vector<Sculpture::Point>> rows;
  for (size_t i = 0; i < std::size(kSky); ++i) {
    rows.push_back({});
    for (int j = -4; j <= 4; ++j) {  // bent around the scene
      // Nine columns from -0.96 to 0.96 radians, about 55 degrees to each side, on a circle of 130
      // metres around z = -10.
      const float angle = 0.24f * static_cast<float>(j);
      rows.back().push_back({{130 * std::sin(angle), kHeights[i], 130 * std::cos(angle) - 10}, kSky[i]});
    }
  }
  part.shape.AddSheet(rows, {});
  Builder build(part.shape);
  // It is about 125 metres from the middle of that circle: before the sky at 130 and behind both
  // rows of hills, at 124 and 120, which can cover it.
  build.Ball({-40, 13, 108}, {4, 4, 0.5f}, Hex(0xFFF3D2), 18);
  const auto hills = [&](float distance, float height, float shift, Color color) {
    std::vector<std::vector<Sculpture::Point>> land(2);
    for (int j = -24; j <= 24; ++j) {
      const float angle = 0.045f * static_cast<float>(j), at = angle * 6 + shift;
      // The factor stays between 0.05 and 1.05, so a crest never sinks below 0: a height of 9
      // gives 0.45 to 9.45. The foot is at -3, which is why 3 is added again below.
      const float top = height * (0.55f + 0.3f * std::sin(at) + 0.2f * std::sin(at * 2.3f + 1));
      const Vector3 foot(distance * std::sin(angle), -3, distance * std::cos(angle) - 10);
      land[0].push_back({foot, Mix(color, kWall, 0.3f)});
      land[1].push_back({foot + Vector3(0, top + 3, 0), color});
    }
    part.shape.AddSheet(land, {});
  };
  hills(124, 9, 0.4f, Hex(0xB7B0C6));
  hills(120, 5, 2.6f, Hex(0x93A3BC));
  return part;
}

static Part Quay() {
  Part part{.name = "quay"};
  Builder build(part.shape);
  build.Box({0, -1.6f, 0}, {48, 1.75f, 0.8f}, Mix(kStone, kWall, 0.25f));
  // The posts start at 0.15, the top of the wall: -1.6 + 1.75. The outermost are at 21, inside its
  // half length of 24.
  for (int i = -5; i <= 5; ++i) build.Pole({4.2f * static_cast<float>(i), 0.15f, 0}, 0.5f, 0.2f, kNight, 8);
  return part;
}

std::vector<Part> MakeParts() {
  std::vector<Part> parts{House("house", {5.6f, 3, 4.6f}, kWall, kRoof),
                          House("office", {8, 3.8f, 5}, Hex(0xF7E3C0), kNight),
                          House("home", {5, 2.9f, 4.4f}, Hex(0xE8F0E4), kHeather, false),
                          House("barn", {6.4f, 3.2f, 5.4f}, Hex(0xC98A5E), kDark)};
  // These take no arguments and so fit one type of pointer. A new thing has to be added to this
  // list to be made at all.
  for (Part (*make)() : {Lighthouse, Tree, Pine, Heather, Rock, Lamp, Barrel, Crate, Bench, Table, Bed, Lantern, Shell, Bottle, Beam, Boat, Pier, Quay, Door, Horizon, Room})
    parts.push_back(make());
  return parts;
}

// ---- Grounds: squares of points, coloured by where they are.

template <class Look>
static Part Ground(const std::string& name, Vector3 from, Vector3 to, int columns, int rows, const Look& look) {
  Part part{.name = name};
  std::vector<std::vector<Sculpture::Point>> points(rows + 1);
  for (int i = 0; i <= rows; ++i) {
    for (int j = 0; j <= columns; ++j) {
      // The y of the difference is multiplied by 0, so the height comes from the first corner and
      // from what look adds. Both counts must be above 0, as they divide. The first corner must
      // have the smaller x and z, or the sheet would look down.
      const Vector3 place = from + (to - from) * Vector3(static_cast<float>(j) / columns, 0, static_cast<float>(i) / rows);
      points[i].push_back(look(place));
    }
  }
  part.shape.AddSheet(points, {});
  return part;
}

// A product of a sine and a cosine, so it stays between -1 and 1. It depends on the place alone
// and gives the same pattern in each run.
static float Waves(float x, float z) { return std::sin(x * 1.3f + std::sin(z * 0.7f) * 2) * std::cos(z * 1.1f + x * 0.3f); }

/// Goes from 0 to 1 between two values.
static float Over(float value, float from, float to) { return std::clamp((value - from) / (to - from), 0.0f, 1.0f); }

std::vector<Part> MakeGrounds() {
  const auto sea = [](Vector3 place) {
    // The haze starts at 20 metres and ends at 90 with a share of 0.7. At 55 metres the share is
    // 0.35.
    const float far = Over(glm::length(place), 20, 90);
    const Color water = Mix(Mix(kShallows, kSea, Over(glm::length(place), 8, 34)), Hex(0x9CC3D6), far * 0.7f);
    return Sculpture::Point{place, Mix(water, kWall, 0.05f + 0.05f * Waves(place.x * 0.4f, place.z * 0.4f))};
  };
  const auto town = [](Vector3 place) {  // a square of stones, grass around it, and the quay in the north
    // Scaling x by 0.8 stretches the circle: the stones are full up to 10 metres along x but 8
    // along z, around z = -1.
    const float square = 1 - Over(glm::length(Vector3(place.x * 0.8f, 0, place.z + 1)), 8, 10.5f);
    // The path bends with the square of z: its middle is at x = 0 for z = 0 and at -9.6 for z =
    // -20.
    const float quay = Over(place.z, 8.5f, 9.5f), path = 1 - Over(std::abs(place.x + 0.12f * place.z * place.z * 0.2f), 1.2f, 2);
    const Color meadow = Mix(kGrass, kLight, 0.12f + 0.1f * Waves(place.x, place.z));
    const Color stones = Mix(Hex(0xE9D9BE), kStone, 0.25f + 0.2f * Waves(place.x * 3, place.z * 3));
    // The largest of the three counts, so where square, quay and path overlap the share doesn't go
    // above 1.
    return Sculpture::Point{place, Mix(meadow, stones, std::max({square, quay, path}))};
  };
  const auto beach = [](Vector3 place) {
    const float dry = Over(place.z, -6, -4) * (1 - Over(place.z, 5, 9)), grass = Over(place.z, 5, 9);
    const Color sand = Mix(Mix(kShallows, kSand, 0.35f + 0.65f * dry), kWall, 0.08f * Waves(place.x, place.z * 2));
    // The square lets the slope start flat at z = 5: the dune is 0.4 high at 7 and 1.6 at 9, with
    // small bumps that grow along with the grass.
    place.y += 1.6f * grass * grass + 0.12f * grass * Waves(place.x, place.z);
    return Sculpture::Point{place, Mix(sand, kGrass, grass)};
  };
  const auto floor = [](Vector3 place) {
    // The ground has 27 columns on 18 metres, so x * 1.5 goes -13.5, -12.5 and so on: neighbours
    // always differ, and the halves keep rounding from changing a plank. Another number of columns
    // would break the pattern.
    const bool is_plank = static_cast<int>(std::floor(place.x * 1.5f)) % 2 == 0;
    return Sculpture::Point{place, Mix(kWood, kSand, is_plank ? 0.5f : 0.42f)};
  };
  const auto isle = [](Vector3 place) {  // round, with a hill
    // Both distances are taken before y changes, so the height of the hill doesn't count in them.
    // The waves move the shore by up to 1.2 metres, which makes it uneven.
    const float out = glm::length(place) + 1.2f * Waves(place.x * 0.5f, place.z * 0.5f), hill = 1 - Over(glm::length(place - Vector3(5, 0, 6)), 1, 7);
    // The shore falls by 1.5 between 15 and 18. The hill is 2.4 high and rounded at top and foot:
    // 4 metres from its middle the value is 0.5 and the height 1.2.
    place.y += -1.5f * Over(out, 15, 18) + 2.4f * hill * hill * (3 - 2 * hill);
    return Sculpture::Point{place, Mix(Mix(kGrass, kLight, 0.1f + 0.1f * Waves(place.x, place.z)), kSand, Over(out, 11, 13.5f))};
  };
  // Colours are taken only at the grid points, about every 1.2 metres in the town and every 10 on
  // the sea, so a pattern finer than that is lost.
  return {Ground("sea", {-120, 0, -60}, {120, 0, 140}, 24, 20, sea),
          Ground("town_ground", {-24, 0, -20}, {24, 0, 12}, 40, 28, town),
          Ground("beach_ground", {-34, 0, -12}, {34, 0, 14}, 52, 20, beach),
          Ground("floor", {-9, 0, -7}, {9, 0, 7}, 27, 1, floor),
          Ground("isle_ground", {-20, 0, -20}, {20, 0, 20}, 32, 32, isle)};
}

}  // namespace scenery
