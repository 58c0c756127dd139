/*
 * Draws from one generator; points come from a square or cube and are drawn again until they lie
 * within radius 1, which keeps them evenly spread.
 */
#include "engine/base/random.h"

namespace engine {

int Random::Whole(int from, int end) {
  // The distribution needs from <= end - 1, so an empty range draws nothing.
  return end > from ? std::uniform_int_distribution(from, end - 1)(source_) : from;
}

float Random::Real(float from, float to) {
  return from + (to - from) * std::uniform_real_distribution(0.0f, 1.0f)(source_);
}

Vector2 Random::InCircle() {
  const Vector2 point{Real(-1, 1), Real(-1, 1)};
  return glm::length(point) <= 1 ? point : InCircle();
}

Vector3 Random::InSphere() {
  const Vector3 point{Real(-1, 1), Real(-1, 1), Real(-1, 1)};
  return glm::length(point) <= 1 ? point : InSphere();
}

}  // namespace engine
