#pragma once

#include <memory>
#include <vector>

#include "engine/draw/picture.h"
#include "engine/material/shape.h"

namespace engine {

class Camera;

/// Paints what is to be seen: the screen when somebody looks, and in every frame the textures that cameras draw into.
class Painter {
 public:
  Painter();

  /// The screen as things stand now. It costs little if they look as they did at the last call.
  const Texture& PaintScreen();

 private:
  void PaintTextures();

  /// A target, and what was painted there last.
  struct Target {
    std::shared_ptr<Texture> texture;
    Picture shown;
    uint32_t version = 0;

    void Show(Picture picture);
  };

  Target screen_;
  std::vector<Target> textures_;
};

}  // namespace engine
