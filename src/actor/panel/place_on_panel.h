#pragma once

#include "engine/math/math.h"

namespace engine {
class SceneObject;
}

namespace pelm {

/// Gives an object an area as large as that of its parent, with its middle at a place there. One that has an area
/// already, or lies in none, stays as it is.
void PlaceOnPanel(engine::SceneObject& object, engine::Vector3 place);

}  // namespace pelm
