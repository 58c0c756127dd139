#pragma once

#include "engine/event/event.h"
#include "engine/math/math.h"

namespace engine {

/// What the player looks at: The<Screen>().Size(). The window shows the picture, which may be coarser than the window
/// is large.
class Screen {
 public:
  // The picture's size in pixels, never 0.
  int Width() const { return picture_.width; }
  int Height() const { return picture_.height; }
  Vector2 Size() const { return {picture_.width, picture_.height}; }
  void SetPictureSize(int width, int height);

  int WindowWidth() const { return window_.width; }
  int WindowHeight() const { return window_.height; }
  /// The player has dragged the window's edge. Its picture has the same size, until somebody chooses another one.
  void Resize(int width, int height);

  Event<> on_resized;  // the picture, or the window

  bool full = false;  // covers the whole display

 private:
  struct Pixels {
    int width = 1334, height = 750;
    bool operator==(const Pixels&) const = default;
  };
  void Set(Pixels window, Pixels picture);

  Pixels window_, picture_;
};

}  // namespace engine
