#pragma once

#include "engine/draw/picture.h"

namespace engine {

class Camera;

/// Makes `items` the shadows that figures throw: dark places on the ground, seen through the outline of their figure.
/// Those that are there already stay if they are the same. `eye` has what all have in common.
void RefreshShadows(const Camera& camera, const Item& eye, std::vector<std::shared_ptr<const Item>>& items);

}  // namespace engine
