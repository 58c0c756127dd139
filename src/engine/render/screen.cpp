#include "engine/render/screen.h"

#include <algorithm>

#include "engine/material/texture.h"

namespace engine {

void Screen::Resize(int width, int height) {
  width_ = std::clamp(width, 1, Texture::kLongest);
  height_ = std::clamp(height, 1, Texture::kLongest);
}

}  // namespace engine
