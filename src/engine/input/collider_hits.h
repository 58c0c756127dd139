#pragma once

#include <vector>

#include "engine/input/pointers.h"

namespace engine {

/// Adds the colliders that the cameras show at a pixel, in space and in the plane: the front camera first, and for each
/// the nearest first.
void AddColliderHits(Vector2 pixel, std::vector<PointerHit>& hits);

}  // namespace engine
