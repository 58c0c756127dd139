/*
 * Makes a sprite of a whole texture, whose name and size are copied once and don't follow later
 * changes, and describes its fields for scripts.
 */
#include "engine/material/sprite.h"

#include "engine/type/type_of.h"

namespace engine {

Sprite::Sprite(std::shared_ptr<Texture> all_of) : texture(std::move(all_of)) {
  // Leaves an empty name and rect.
  if (!texture) return;
  name = texture->name;
  rect = {0, 0, texture->Size().x, texture->Size().y};
}

void Sprite::Describe(TypeOf<Sprite>& type) {
  type.ForScripts("Engine")
      .Field<&Sprite::name>()
      .Field<&Sprite::texture>()
      .Field<&Sprite::rect>()
      .Field<&Sprite::pivot>()
      .Field<&Sprite::border>()
      .Field("pixelsPerUnit", &Sprite::pixels_per_unit);
}

}  // namespace engine
