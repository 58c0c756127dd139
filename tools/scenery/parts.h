#pragma once

#include <string>
#include <vector>

#include "tools/figures/sculpture.h"

namespace scenery {

using engine::Color;
using engine::Vector3;
using figures::Sculpture;

/// A thing that scenes are built of: what one sees, and what is in the way.
struct Part {
  std::string name;
  Sculpture shape{{}};
  Vector3 size{0, 0, 0};  // of the box that nobody walks through; 0: there is none
  bool shines = false;    // by itself, so that the sun makes no difference
};

std::vector<Part> MakeParts();
std::vector<Part> MakeGrounds();
std::vector<Part> MakeProps();  // what people throw

constexpr Color Hex(unsigned rgb) {
  return {static_cast<float>(rgb >> 16 & 255) / 255.0f, static_cast<float>(rgb >> 8 & 255) / 255.0f,
          static_cast<float>(rgb & 255) / 255.0f, 1};
}

// The colours of the harbour.
constexpr Color kSea = Hex(0x3E6C9B), kShallows = Hex(0x2FA39A), kSand = Hex(0xF3DFB8), kLight = Hex(0xFFD27A),
                kRoof = Hex(0xF2715B), kHeather = Hex(0x8C6BB1), kGrass = Hex(0x6C9E58), kWall = Hex(0xFFF6E6),
                kWood = Hex(0x9A6B4B), kDark = Hex(0x5A4036), kStone = Hex(0xB9B4AE), kLeaves = Hex(0x5B8E4E),
                kNight = Hex(0x33406B);

Color Mix(Color a, Color b, float part);

/// Adds plain shapes to a part.
class Builder {
 public:
  explicit Builder(Sculpture& shape) : shape_(shape) {}

  /// A flat face, given by its lower left corner and the ways to the right and up, as one sees it. Darker at its foot.
  void Face(Vector3 corner, Vector3 right, Vector3 up, Color color, float foot = 0.9f);
  void Box(Vector3 foot, Vector3 size, Color color);          // stands on its foot's middle
  void Roof(Vector3 foot, Vector3 size, Color color);         // with its ridge along x
  void Pole(Vector3 foot, float height, float radius, Color color, int sides = 7);
  void Cone(Vector3 foot, float height, float radius, Color color, int sides = 9);
  void Ball(Vector3 center, Vector3 radius, Color color, int sides = 9) { shape_.AddBall(center, radius, color, {}, sides); }

 private:
  Sculpture& shape_;
};

}  // namespace scenery
