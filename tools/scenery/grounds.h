#pragma once

#include <functional>

#include "tools/scenery/daylight.h"

namespace scenery {

/// What a scene stands on. It is painted for that scene, with the shadows of what stands there.
struct Ground {
  /// The ground at a place.
  struct Spot {
    float height = 0;
    Color color;  // clear where it ends
  };
  std::string scene, name;
  Vector2 from, to;  // the square that it takes, in metres
  float fineness;    // pixels for a metre
  std::function<Spot(Vector2)> look;
  /// Small things all over it: grass, pebbles. Each has the colour that it gets from the ground and its light.
  std::function<void(Builder& build, Vector3 place, Color ground, Chance& chance)> detail;
  int details = 0;  // how many

  Vector3 At(Vector2 place) const { return {place.x, look(place).height, place.y}; }
  Vector3 NormalAt(Vector2 place) const;
};

std::vector<Ground> MakeGrounds();

}  // namespace scenery
