#pragma once

#include "engine/navigation/walk_map.h"

namespace engine {

/// Makes the mesh of a WalkMap, as the bytes that the path library reads. A gate's polygons have its index as their
/// area. Throws std::runtime_error if there is nothing to walk on.
std::string BuildWalkMesh(std::span<const WalkMap::Thing> things, std::span<const WalkMap::Gate> gates,
                          const WalkMap::Walker& walker);

}  // namespace engine
