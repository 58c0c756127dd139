#pragma once

#include <vector>

#include "tools/scenery/builder.h"

namespace scenery {

/// The light that reaches a ground past all that stands on it: soft shadows of the low sun, and darker places where
/// little of the sky is seen.
class Daylight {
 public:
  /// For the square between two points. The light falls along `sun`.
  Daylight(Vector2 from, Vector2 to, Vector3 sun);

  void Add(const std::vector<Vector3>& triangles);  // three corners each, in the world
  void AddLamp(Vector3 place, float reach) { lamps_.push_back({place, reach}); }

  /// What the colour of a ground is multiplied with.
  Color On(Vector3 place, Vector3 normal) const;

 private:
  /// How high things reach, seen along one way of the light: by where its rays meet the ground.
  struct Way {
    Vector3 direction;
    std::vector<float> heights;
  };
  struct Lamp {
    Vector3 place;
    float reach;
  };
  void Add(Way& way, const Vector3* corners) const;
  float PartThatReaches(const std::vector<Way>& ways, Vector3 place) const;
  Vector2 CellOf(Vector3 place, const Way& way) const;

  Vector2 from_;
  int width_, height_;
  Vector3 sun_;
  std::vector<Way> sun_ways_, sky_ways_;
  std::vector<Lamp> lamps_;
};

}  // namespace scenery
