#pragma once

#include <random>

#include "tools/figures/sculpture.h"

namespace scenery {

using engine::Color;
using engine::Vector2;
using engine::Vector3;
using figures::Sculpture;

constexpr Color Hex(unsigned rgb, float alpha = 1) {
  return {static_cast<float>(rgb >> 16 & 255) / 255.0f, static_cast<float>(rgb >> 8 & 255) / 255.0f,
          static_cast<float>(rgb & 255) / 255.0f, alpha};
}

// The colours of the harbour.
constexpr Color kSea = Hex(0x3E6C9B), kShallows = Hex(0x2FA39A), kSand = Hex(0xF3DFB8), kLight = Hex(0xFFD27A),
                kRoof = Hex(0xF2715B), kHeather = Hex(0x8C6BB1), kGrass = Hex(0x7DAA5C), kWall = Hex(0xFFF6E6),
                kWood = Hex(0x9A6B4B), kDark = Hex(0x5A4036), kStone = Hex(0xB9B4AE), kLeaves = Hex(0x5B8E4E),
                kNight = Hex(0x33406B);

Color Mix(Color a, Color b, float part);
Color Dark(Color color, float part);

/// Goes softly from 0 to 1 between two values.
float Over(float value, float from, float to);

/// Hills and hollows between 0 and 1, about one for each unit.
float Noise(Vector2 place);

/// The same numbers every time, so that files only change where their makers do.
class Chance {
 public:
  explicit Chance(unsigned seed) : numbers_(seed) {}
  float Between(float low, float high) {
    return low + (high - low) * static_cast<float>(numbers_() - numbers_.min()) / static_cast<float>(numbers_.max());
  }

 private:
  std::minstd_rand numbers_;
};

/// Where something is fixed to a wall: metres to the right, up and out of it, as one sees it.
struct Wall {
  Vector3 foot, right{1, 0, 0};
  Vector3 At(float x, float y, float out = 0) const { return foot + right * x + engine::kUp * y + Out() * out; }
  Vector3 Out() const { return glm::cross(engine::kUp, right); }
};

/// Adds plain shapes to a part.
class Builder {
 public:
  explicit Builder(Sculpture& shape) : shape_(shape) {}

  /// A flat face, given by its lower left corner and the ways to the right and up, as one sees it. Darker at its foot.
  void Face(Vector3 corner, Vector3 right, Vector3 up, Color color, float foot = 0.9f);
  void Wash(Vector3 corner, Vector3 right, Vector3 up, Color low, Color high);  // the same, in two colours
  void Box(Vector3 foot, Vector3 size, Color color);                            // stands on its foot's middle
  /// A board on a wall, given by its lower left corner there.
  void Board(const Wall& wall, Vector2 corner, Vector2 size, float thickness, Color color, float foot = 0.95f);
  /// Rows of tiles, with the ridge along x.
  void Roof(Vector3 foot, Vector3 size, Color color, Color gable);
  void Rod(Vector3 from, Vector3 to, float radius, Color color, int sides = 6);
  void Pole(Vector3 foot, float height, float radius, Color color, int sides = 10);
  void Cone(Vector3 foot, float height, float radius, Color color, int sides = 12);
  void Ball(Vector3 center, Vector3 radius, Color color, int sides = 10) { Puff(center, radius, color, color, sides); }
  void Puff(Vector3 center, Vector3 radius, Color low, Color high, int sides = 12);  // a ball, lighter above
  /// A leaf of grass that faces -z: `wide` at its foot, and pointed.
  void Blade(Vector3 foot, Vector3 wide, Vector3 up, Color low, Color high);
  /// A flat spot that looks up, from one colour in the middle to another at its rim.
  void Disc(Vector3 center, Vector2 radius, Color color, Color rim, int sides = 16, float turn = 0);

 private:
  Sculpture& shape_;
};

}  // namespace scenery
