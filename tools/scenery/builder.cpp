/*
 * Puts simple coloured shapes together into scenery. The methods work out corners or rings and add
 * them to the same shape_, flat parts as sheets and round ones as tubes. Most flat parts go
 * through Face and Wash, which expect the edges as they look from outside: first to the right,
 * then up. Swapping or negating an edge therefore turns a face inside out. Light and shade are
 * painted into the colours, often darker at the foot and on the sides.
 */
#include "tools/scenery/builder.h"

#include <cmath>

namespace scenery {

Color Mix(Color a, Color b, float part) { return engine::Lerp(a, b, part); }
Color Dark(Color color, float part) { return {color.r * part, color.g * part, color.b * part, color.a}; }

// Rises from 0 to 1 between the two bounds, with a soft start and end: 2.5 between 0 and 10 gives
// 0.25 * 0.25 * 2.5 = 0.156. The bounds must differ, because their distance is a divisor; if
// `from` is the larger one, the result falls as the value grows.
float Over(float value, float from, float to) {
  const float part = std::clamp((value - from) / (to - from), 0.0f, 1.0f);
  return part * part * (3 - 2 * part);
}

// Gives each whole-numbered corner a fixed, wild-looking value from 0 to 1 and blends the four
// around the place. It depends on nothing else, so the same place has the same value each time.
// The softened part is level at the corners, which avoids creases between cells.
float Noise(Vector2 place) {
  const auto corner = [](float x, float y) {
    const float wild = std::sin(x * 127.1f + y * 311.7f) * 43758.547f;
    return wild - std::floor(wild);
  };
  const Vector2 low = glm::floor(place), part = place - low, soft = part * part * (3.0f - 2.0f * part);
  const float near = std::lerp(corner(low.x, low.y), corner(low.x + 1, low.y), soft.x);
  const float far = std::lerp(corner(low.x, low.y + 1), corner(low.x + 1, low.y + 1), soft.x);
  return std::lerp(near, far, soft.y);
}

// `foot` is the brightness that is left at the lower edge; 1 keeps the face in one colour.
void Builder::Face(Vector3 corner, Vector3 right, Vector3 up, Color color, float foot) {
  Wash(corner, right, up, Dark(color, foot), color);
}

void Builder::Wash(Vector3 corner, Vector3 right, Vector3 up, Color low, Color high) {
  shape_.AddSheet({{{corner, low}, {corner + right, low}}, {{corner + up, high}, {corner + up + right, high}}}, {});
}

// `foot` is the middle of the bottom: with a size of 2, 1, 4 at the origin, the first corner is at
// -1, 0, -2. The bottom itself gets no face.
void Builder::Box(Vector3 foot, Vector3 size, Color color) {
  const Vector3 x(size.x, 0, 0), y(0, size.y, 0), z(0, 0, size.z), corner = foot - (x + z) / 2.0f;
  Face(corner, x, y, color);
  Face(corner + x + z, -x, y, color);
  Face(corner + x, z, y, Dark(color, 0.96f));
  Face(corner + z, -z, y, Dark(color, 0.96f));
  Face(corner + y, x, z, color, 1);
}

// The corner and size are measured along the wall, and the thickness away from it. There are faces
// for the front, both sides and the top, but none for the back and the underside.
void Builder::Board(const Wall& wall, Vector2 corner, Vector2 size, float thickness, Color color, float foot) {
  const Vector3 right = wall.right * size.x, up = engine::kUp * size.y, out = wall.Out() * thickness;
  const Vector3 low = wall.At(corner.x, corner.y);
  Face(low + out, right, up, color, foot);
  Face(low, out, up, Dark(color, 0.9f), foot);
  Face(low + right + out, -out, up, Dark(color, 0.9f), foot);
  Face(low + up + out, right, -out, color, 1);
}

void Builder::Roof(Vector3 foot, Vector3 size, Color color, Color gable) {
  constexpr int kRows = 7;
  const float half = size.z / 2;
  for (const float side : {-1.0f, 1.0f}) {
    const Vector3 right(-side * size.x, 0, 0), eaves = foot + Vector3(side * size.x / 2, 0, side * half);
    // For a size of 10, 4, 6 and side -1, the slope is 0, 4, 3 and leads from the eaves at z = -3
    // to the ridge at z = 0. `out` has the direction 0, 3, -4, which is at right angles to it.
    const Vector3 slope(0, size.y, -side * half), out = glm::normalize(Vector3(0, half, side * size.y));
    Face(eaves - engine::kUp * 0.14f, right, engine::kUp * 0.2f, Dark(color, 0.7f), 1);
    for (int i = 0; i < kRows; ++i) {  // each lies on the next lower one
      const Color tiles = Mix(color, i % 2 ? kWall : kNight, 0.05f);
      const Vector3 low = eaves + slope * (static_cast<float>(i) / kRows);
      // A row starts 0.07 above the slope and ends only 0.01 above it, so the next one begins 0.06
      // higher. The face below closes that step.
      Face(low + out * 0.07f, right, slope / static_cast<float>(kRows) - out * 0.06f, tiles, 0.8f);
      Face(low, right, out * 0.07f, Dark(tiles, 0.8f), 1);
    }
  }
  for (const float side : {-1.0f, 1.0f}) {  // the ends below the ridge, and the boards along them
    const float x = side * (size.x / 2 - 0.35f);
    const Vector3 top = foot + Vector3(x, size.y * 0.96f, 0);
    const Vector3 left = foot + Vector3(x, 0, -side * half * 0.96f), right = foot + Vector3(x, 0, side * half * 0.96f);
    // Both upper points are the same, which makes a triangle of the sheet. `side` swaps left and
    // right, so that each gable looks outwards.
    shape_.AddSheet({{{left, gable}, {right, gable}}, {{top, gable}, {top, gable}}}, {});
    for (const float end : {-1.0f, 1.0f}) {
      const Vector3 edge(side * size.x / 2, 0, 0), low = foot + edge + Vector3(0, -0.1f, end * half);
      const Vector3 high = foot + edge + Vector3(0, size.y - 0.1f, 0), board(0, 0.26f, 0);
      // Seen from outside, the board has to run from left to right. That is up to the ridge on one
      // half and down from it on the other.
      if (side * end < 0)
        Face(low, high - low, board, kWall, 1);
      else
        Face(high, low - high, board, kWall, 1);
    }
  }
}

void Builder::Rod(Vector3 from, Vector3 to, float radius, Color color, int sides) {
  shape_.AddTube({{from, {0, 0}, color, {}},
                  {from, {radius, radius}, color, {}},
                  {to, {radius, radius}, color, {}},
                  {to, {0, 0}, color, {}}},
                 sides);
}

// The foot stays open. The lid is a tube of its own that narrows to nothing within 0.001.
void Builder::Pole(Vector3 foot, float height, float radius, Color color, int sides) {
  const Vector3 top = foot + Vector3(0, height, 0);
  shape_.AddTube({{foot, {radius, radius}, Dark(color, 0.85f), {}}, {top, {radius, radius}, color, {}}}, sides);
  shape_.AddTube({{top, {radius, radius}, color, {}}, {top + Vector3(0, 0.001f, 0), {0, 0}, color, {}}}, sides);
}

void Builder::Cone(Vector3 foot, float height, float radius, Color color, int sides) {
  shape_.AddTube({{foot, {0, 0}, Dark(color, 0.7f), {}}, {foot, {radius, radius}, Dark(color, 0.85f), {}}}, sides);
  shape_.AddTube({{foot, {radius, radius}, Dark(color, 0.85f), {}}, {foot + Vector3(0, height, 0), {0, 0}, color, {}}},
                 sides);
}

void Builder::Puff(Vector3 center, Vector3 radius, Color low, Color high, int sides) {
  std::vector<figures::Ring> rings;
  const int rows = std::max(4, sides / 2);
  for (int i = 0; i <= rows; ++i) {
    const float part = static_cast<float>(i) / rows, angle = static_cast<float>(M_PI) * part;
    // The ends are set to exactly 0, which closes the tube; the sine of a rounded pi would leave a
    // tiny hole. With 8 sides there are 5 rings, as wide as 0, 0.71, 1, 0.71 and 0 of the radius.
    const float wide = i == 0 || i == rows ? 0 : std::sin(angle);
    rings.push_back({center - Vector3(0, std::cos(angle) * radius.y, 0),
                     {wide * radius.x, wide * radius.z},
                     Mix(low, high, part),
                     {}});
  }
  shape_.AddTube(rings, sides);
}

void Builder::Blade(Vector3 foot, Vector3 wide, Vector3 up, Color low, Color high) {
  shape_.AddSheet({{{foot - wide / 2.0f, low}, {foot + wide / 2.0f, low}}, {{foot + up, high}, {foot + up, high}}}, {});
}

void Builder::Disc(Vector3 center, Vector2 radius, Color color, Color rim, int sides, float turn) {
  std::vector<std::vector<Sculpture::Point>> rows(2);
  // The last step repeats the first angle, to close the circle. The rim is the lower row and the
  // centre the upper, so the disc is seen from above.
  for (int i = 0; i <= sides; ++i) {
    const float angle = 2 * static_cast<float>(M_PI) * i / sides, x = std::cos(angle) * radius.x,
                z = std::sin(angle) * radius.y;
    const float wide = std::cos(turn), deep = std::sin(turn);
    rows[0].push_back({center + Vector3(x * wide - z * deep, 0, x * deep + z * wide), rim});
    rows[1].push_back({center, color});
  }
  shape_.AddSheet(rows, {});
}

}  // namespace scenery
