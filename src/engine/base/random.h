#pragma once

#include <algorithm>
#include <random>
#include <vector>

#include "engine/math/math.h"

namespace engine {

/// Chance: The<Random>().Whole(1, 7) throws a die. Every run has another sequence, unless a test seeds it.
class Random {
 public:
  void Seed(uint64_t seed) { source_.seed(seed); }

  int Whole(int from, int end);  // never `end` itself, unless it is `from`
  float Real(float from, float to);
  Vector2 InCircle();  // of radius 1, and everywhere as likely
  Vector3 InSphere();

  template <class T>
  void Shuffle(std::vector<T>& things) {
    std::ranges::shuffle(things, source_);
  }

 private:
  std::mt19937_64 source_{std::random_device()()};
};

}  // namespace engine
