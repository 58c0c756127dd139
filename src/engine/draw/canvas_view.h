#pragma once

#include "engine/draw/picture.h"
#include "engine/ui/canvases.h"

namespace engine {

class Material;

Look LookOf(const Material& material, Look::Depth depth);

/// Finds what shows a texture that has changed.
void FindChangedTextures();

/// What a layer of the canvases shows. Only what has changed since the last call is looked at anew.
const std::vector<std::shared_ptr<const Item>>& ItemsOf(CanvasLayer& layer);

}  // namespace engine
