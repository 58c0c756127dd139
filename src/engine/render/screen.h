#pragma once

#include "engine/math/math.h"

namespace engine {

/// What the player looks at: The<Screen>().Size(). A window, where there is one, follows what is set here, and a player
/// who drags the window's edge changes it.
class Screen {
 public:
  int Width() const { return width_; }  // in pixels, never 0
  int Height() const { return height_; }
  Vector2 Size() const { return {width_, height_}; }
  void Resize(int width, int height);

  bool full = false;  // covers the whole display

 private:
  int width_ = 1334, height_ = 750;
};

}  // namespace engine
