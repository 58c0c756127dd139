#pragma once

#include "engine/math/math.h"

namespace engine {
class SceneObject;
}

namespace pelm {

/// Gives an object an area of the size of its parent's, at a place there. An object that has an area already, or whose
/// parent has none, stays where it is.
void PlaceOnPanel(engine::SceneObject& object, engine::Vector3 place);

}  // namespace pelm
