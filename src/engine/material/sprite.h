#pragma once

#include <memory>
#include <string>

#include "engine/material/texture.h"

namespace engine {

/// A part of a texture that is shown as one picture.
class Sprite : public SharedObject {
 public:
  Sprite() = default;
  explicit Sprite(std::shared_ptr<Texture> texture);  // all of it

  std::string name;
  std::shared_ptr<Texture> texture;
  Rect rect;                   // in pixels of the texture
  Vector2 pivot{0.5f, 0.5f};   // 0 to 1 within the rect
  Vector4 border{0, 0, 0, 0};  // left, bottom, right, top: what keeps its size when the sprite is stretched
  float pixels_per_unit = 100;

  static void Describe(TypeOf<Sprite>& type);
};

}  // namespace engine
