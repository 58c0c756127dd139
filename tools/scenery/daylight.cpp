/*
 * Works out how much sunlight and open sky reach a point of ground past the triangles that stand
 * on it. The constructor lays out a height grid for each direction of light, Add raises the
 * heights where a triangle is in the way, and On compares a place with them before it brings in
 * slope and lamps. The grids share one origin and size, and a cell stands for the rays that meet
 * height zero there. Triangles and lamps have to be added before On is asked, as they don't change
 * a colour already returned.
 */
#include "tools/scenery/daylight.h"

#include <cmath>

namespace scenery {

static constexpr float kFineness = 8;  // cells in a metre
static constexpr float kMargin = 4;    // metres around the ground

Daylight::Daylight(Vector2 from, Vector2 to, Vector3 sun) : from_(from - kMargin), sun_(glm::normalize(sun)) {
  const Vector2 size = (to - from + 2 * kMargin) * kFineness;
  width_ = static_cast<int>(size.x), height_ = static_cast<int>(size.y);
  const auto way = [&](Vector3 direction) {
    // Cells start 1000 m down, so one that no triangle covers throws no shadow.
    return Way{glm::normalize(direction), std::vector<float>(static_cast<size_t>(width_) * height_, -1e3f)};
  };

  constexpr int kSun = 32, kSky = 48;
  constexpr float kGolden = 2.39996f;  // radians: neighbours in a spiral that never line up
  // The sun must slant downwards: straight down, this cross product is zero and can't be
  // normalized; level, CellOf would divide by zero.
  const Vector3 side = glm::normalize(glm::cross(sun_, engine::kUp)), up = glm::cross(side, sun_);
  for (int i = 0; i < kSun; ++i) {  // a large sun, so that shadows are the softer the farther they fall
    const float out = 0.07f * std::sqrt((i + 0.5f) / kSun), turn = kGolden * i;
    sun_ways_.push_back(way(sun_ + side * (std::cos(turn) * out) + up * (std::sin(turn) * out)));
  }
  for (int i = 0; i < kSky; ++i) {
    const float out = std::min(0.94f, std::sqrt((i + 0.5f) / kSky)), turn = kGolden * i;
    sky_ways_.push_back(way({std::cos(turn) * out, -std::sqrt(1 - out * out), std::sin(turn) * out}));
  }
}

Vector2 Daylight::CellOf(Vector3 place, const Way& way) const {
  // Follows the ray to height zero: with direction (0.6, -0.8, 0), a point 2 m up lands 1.5 m
  // farther along x.
  const Vector3 ground = place - way.direction * (place.y / way.direction.y);
  return (Vector2(ground.x, ground.z) - from_) * kFineness;
}

void Daylight::Add(const std::vector<Vector3>& triangles) {
  for (std::vector<Way>* ways : {&sun_ways_, &sky_ways_}) {
    for (Way& way : *ways) {
      for (size_t i = 0; i + 2 < triangles.size(); i += 3) Add(way, &triangles[i]);
    }
  }
}

void Daylight::Add(Way& way, const Vector3* corners) const {
  const Vector2 a = CellOf(corners[0], way), b = CellOf(corners[1], way), c = CellOf(corners[2], way);
  const Vector2 ab = b - a, ac = c - a;
  const float area = ab.x * ac.y - ab.y * ac.x;
  // A triangle seen edge-on covers next to nothing, and its area is a divisor below. The sign of
  // the area cancels there, so both windings work.
  if (std::abs(area) < 1e-6f) return;
  const Vector2 low = glm::max(glm::floor(glm::min(a, glm::min(b, c))), Vector2(0));
  const Vector2 high = glm::min(glm::ceil(glm::max(a, glm::max(b, c))), Vector2(width_ - 1, height_ - 1));
  for (float y = low.y; y <= high.y; ++y) {
    for (float x = low.x; x <= high.x; ++x) {
      const Vector2 at = Vector2(x + 0.5f, y + 0.5f) - a;
      const float along_b = (at.x * ac.y - at.y * ac.x) / area, along_c = (ab.x * at.y - ab.y * at.x) / area;
      if (along_b < 0 || along_c < 0 || along_b + along_c > 1) continue;
      const float top =
          corners[0].y + along_b * (corners[1].y - corners[0].y) + along_c * (corners[2].y - corners[0].y);
      float& known = way.heights[static_cast<size_t>(y) * width_ + static_cast<size_t>(x)];
      // Points in one cell lie on nearly the same ray, so the higher one is nearer the light and
      // the maximum is enough.
      known = std::max(known, top);
    }
  }
}

float Daylight::PartThatReaches(const std::vector<Way>& ways, Vector3 place) const {
  constexpr float kSame = 0.06f;  // metres: the ground itself throws no shadow there
  float free = 0;
  for (const Way& way : ways) {
    // Heights belong to cell centres, hence the half. The four yes-or-no answers are blended, not
    // the heights, which softens edges: at 10.25, cell 9 weighs a quarter and cell 10 three
    // quarters.
    const Vector2 cell = CellOf(place, way) - 0.5f, low = glm::floor(cell), part = cell - low;
    const auto is_free = [&](float x, float y) {
      if (x < 0 || y < 0 || x >= width_ || y >= height_) return 1.0f;
      return way.heights[static_cast<size_t>(y) * width_ + static_cast<size_t>(x)] > place.y + kSame ? 0.0f : 1.0f;
    };
    free += std::lerp(std::lerp(is_free(low.x, low.y), is_free(low.x + 1, low.y), part.x),
                      std::lerp(is_free(low.x, low.y + 1), is_free(low.x + 1, low.y + 1), part.x), part.y);
  }
  return free / static_cast<float>(ways.size());
}

Color Daylight::On(Vector3 place, Vector3 normal) const {
  constexpr Color kShade = Hex(0x9C97C2), kSunny = Hex(0xFFFFFF), kLamp = Hex(0xFFC46A);
  const float slope = std::clamp(glm::dot(normal, -sun_) / -sun_.y, 0.0f, 1.3f);  // 1 on flat ground
  const Color light = Mix(kShade, kSunny, PartThatReaches(sun_ways_, place) * std::min(slope, 1.0f));
  // A place that sees no sky keeps 0.42 of its light. Slopes turned to the sun gain up to 0.35 *
  // 0.3, about a tenth.
  const float open = 0.42f + 0.58f * PartThatReaches(sky_ways_, place),
              bright = open * (1 + 0.35f * std::max(0.0f, slope - 1));
  Color sum{light.r * bright, light.g * bright, light.b * bright, 1};
  for (const Lamp& lamp : lamps_) {
    const float near = 1 - std::min(1.0f, glm::length(place - lamp.place) / lamp.reach), shine = 0.5f * near * near;
    sum = {sum.r + kLamp.r * shine, sum.g + kLamp.g * shine, sum.b + kLamp.b * shine, 1};
  }
  return sum;
}

}  // namespace scenery
