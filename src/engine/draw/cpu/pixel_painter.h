#pragma once

#include "engine/draw/picture.h"

namespace engine {

/// Turns a picture into pixels, on all cores: everywhere in the target, or in some parts of it.
void PaintPixels(const Picture& picture, Texture& target);
void PaintPixels(const Picture& picture, Texture& target, const Regions& parts);

}  // namespace engine
