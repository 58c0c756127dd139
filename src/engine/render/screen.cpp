/*
 * Holds the sizes of window and picture, and tells listeners when either changes.
 */
#include "engine/render/screen.h"

#include <algorithm>

#include "engine/material/texture.h"

namespace engine {

void Screen::SetPictureSize(int width, int height) { Set(window_, {width, height}); }

void Screen::Resize(int width, int height) { Set({width, height}, {width, height}); }

void Screen::Set(Pixels window, Pixels picture) {
  // Clamps before comparing, so a size of 0 becomes 1 and raises no event if it was 1 already.
  for (int* side : {&window.width, &window.height, &picture.width, &picture.height})
    *side = std::clamp(*side, 1, Texture::kLongest);
  if (window == window_ && picture == picture_) return;
  window_ = window;
  picture_ = picture;
  // Comes last, so listeners read the new sizes.
  on_resized.Raise();
}

}  // namespace engine
