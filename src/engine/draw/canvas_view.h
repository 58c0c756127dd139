#pragma once

#include <span>
#include <vector>

#include "engine/draw/picture.h"
#include "engine/ui/canvases.h"

namespace engine {

class Camera;
class Material;

Look LookOf(const Material& material);

/// Adds graphics as they lie on their canvases, with their masks. `to_pixels` leads from the world to the target.
void AddGraphics(Picture& picture, std::span<const Shown> graphics, const Matrix4& to_pixels);

/// Adds the canvases that lie on the screen itself.
void AddScreenCanvases(Picture& picture);

/// What a camera shows of the canvases, one list for each that isn't empty.
std::vector<std::vector<Shown>> CanvasesOf(const Camera& camera);

}  // namespace engine
