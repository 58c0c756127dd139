#pragma once

#include "engine/material/sprite.h"
#include "engine/render/renderer.h"

namespace engine {

/// Stands a sprite in the world, with its pivot at the object's place.
class SpriteRenderer : public Renderer {
 public:
  Seen<std::shared_ptr<Sprite>> sprite;
  Seen<engine::Color> color;
  Seen<bool> flip_x = false, flip_y = false;

  Appearance SeenFrom(const Camera& camera) override;
  const Material& DefaultMaterial() const override;

  static void Describe(TypeOf<SpriteRenderer>& type);

 private:
  std::shared_ptr<const Mesh> mesh_;  // as it was last seen
};

}  // namespace engine
