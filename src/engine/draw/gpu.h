#pragma once

#include <memory>

#include "engine/draw/picture.h"

namespace engine {

/// A painter whose pixels stay on the graphics card: what it paints is for the eye, and for pictures that show it in
/// turn. It throws std::runtime_error when the card is lost.
class Gpu {
 public:
  virtual ~Gpu() = default;

  /// Paints parts of a picture into a texture, or for null into the screen, which is so large.
  virtual void Paint(const Picture& picture, const Regions& parts, const std::shared_ptr<const Texture>& target,
                     Vector2 size) = 0;
  /// Shows the screen in a window of that size.
  virtual void Show(Vector2 size) = 0;
};

}  // namespace engine
