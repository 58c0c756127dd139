#pragma once

#include "engine/draw/picture.h"

namespace engine {

/// Turns a picture into pixels, on all cores: everywhere in the target, or in one part of it.
void PaintPixels(const Picture& picture, Texture& target, const Region& part = Item::kEverywhere);

}  // namespace engine
