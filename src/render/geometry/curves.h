#pragma once

#include "engine/math/math.h"

// Places on curves, after a part from 0 to 1.
namespace pelm {

/// From a to c, setting off towards b.
inline engine::Vector3 Bezier(engine::Vector3 a, engine::Vector3 b, engine::Vector3 c, float part) {
  const float rest = 1 - part;
  return rest * rest * a + 2 * rest * part * b + part * part * c;
}

/// From a to d, setting off towards b and arriving from c.
inline engine::Vector3 Bezier(engine::Vector3 a, engine::Vector3 b, engine::Vector3 c, engine::Vector3 d, float part) {
  return engine::Vector3(1 - part) * Bezier(a, b, c, part) + part * Bezier(b, c, d, part);
}

/// From b to c, as if it came from a and went on to d.
inline engine::Vector3 CatmullRom(engine::Vector3 a, engine::Vector3 b, engine::Vector3 c, engine::Vector3 d,
                                  float part) {
  const float square = part * part;
  return 0.5f * (2.0f * b + (c - a) * part + (2.0f * a - 5.0f * b + 4.0f * c - d) * square +
                 (3.0f * (b - c) + d - a) * square * part);
}

}  // namespace pelm
