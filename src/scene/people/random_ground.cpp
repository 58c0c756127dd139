/*
 * Finds places to stand by drawing points at random and asking the navigation for ground near
 * each, up to kTries times. If all draws fail, RandomGroundNear returns nothing, RandomPoint
 * returns false with the point itself, and PlaceBehind returns one more draw without asking for
 * ground.
 */
#include "scene/people/random_ground.h"

#include "engine/base/random.h"
#include "engine/base/service.h"
#include "engine/navigation/navigation.h"

namespace pelm {

using engine::The;

static constexpr int kTries = 30;

std::optional<engine::Vector3> RandomGroundNear(engine::Vector3 point, float distance) {
  for (int i = 0; i < kTries; ++i) {
    const engine::Vector3 place = point + The<engine::Random>().InSphere() * distance;
    if (const auto ground = The<engine::Navigation>().Nearest(place, 1)) return ground;
  }
  return {};
}

std::tuple<bool, engine::Vector3> RandomPoint(engine::Vector3 point, float distance) {
  const auto place = RandomGroundNear(point, distance);
  return {place.has_value(), place.value_or(point)};
}

engine::Vector3 PlaceBehind(engine::Vector3 somebody, engine::Vector3 forward, float distance,
                            const std::function<int()>& turn) {
  const auto draw = [&] {
    const auto angle = static_cast<float>(turn());
    // Only the direction of `forward` counts, and it must not be zero, as it is normalized. With
    // forward (0, 0, 2), distance 3 and angle 0 the place is 3 behind, at (0, 0, -3) from
    // somebody.
    return somebody + engine::FromEuler({0, angle, 0}) * -glm::normalize(forward) * distance;
  };
  for (int i = 0; i < kTries; ++i) {
    if (const auto ground = The<engine::Navigation>().Nearest(draw(), 1)) return *ground;
  }
  return draw();
}

}  // namespace pelm
