#pragma once

namespace engine {

/// Makes textures, sprites, materials and meshes readable from files and bundles.
void RegisterMaterial();

}  // namespace engine
